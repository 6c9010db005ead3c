#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the squirrel and its nuts, until a level with them has been won.
class TutorialSquirrelIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> PointAt(PlayFieldEntity& squirrel, PlayFieldEntity& nut, std::string text, CancellationToken token);
};

}  // namespace Common::Tutorial
