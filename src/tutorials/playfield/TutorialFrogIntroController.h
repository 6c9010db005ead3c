#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the frog, and then its last free lily, until a level with a frog has been won.
class TutorialFrogIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> RunFrogIntroFirstStep(PlayFieldEntity& seat, std::string text, CancellationToken token);
  Task<> RunFrogsIntroSecondStep(PlayFieldEntity& lily, std::string text, CancellationToken token);
};

}  // namespace Common::Tutorial
