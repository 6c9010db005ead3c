#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the streak meter as the third level begins, once in a run of the application.
class TutorialStreakIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
