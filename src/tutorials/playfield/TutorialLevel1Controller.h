#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Keeps the rule of the game written on the board of the very first level.
class TutorialLevel1Controller : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial
