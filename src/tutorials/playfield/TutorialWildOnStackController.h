#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Tells the player who draws onto a wild card that any card would have fitted.
class TutorialWildOnStackController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
