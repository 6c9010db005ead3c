#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the value changer on its first level, once in a run, until that level has been won.
class TutorialValueChangerController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
