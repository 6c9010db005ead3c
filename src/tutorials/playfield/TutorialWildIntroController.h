#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Has the player take the wild card from its corner, after the fourth card of the sixth level.
class TutorialWildIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
