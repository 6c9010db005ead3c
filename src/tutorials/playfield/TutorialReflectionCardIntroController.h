#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Lets the player tap a reflection card, until a level with one has been won.
class TutorialReflectionCardIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> LetPlayerTap(PlayFieldEntity& mirror, std::string text, CancellationToken token);
};

}  // namespace Common::Tutorial
