#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the board that scrolls on its first level, once in a run, until that level has been won.
class TutorialScrollingIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
