#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// On the second level, leads the player to the stack whenever nothing has fitted for a while.
class TutorialStackIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> RunStackIntroTutorial(CancellationToken token);
};

}  // namespace Common::Tutorial
