#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the counter of ladders, once in a run, until a ladder level has been won.
class TutorialLadderIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
