#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Stops the game once, when a streak of one colour first doubles its reward.
class TutorialStreakPureIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
  Task<> OnInitializeTutorial(Ref<PlayFieldContext> playField, CancellationToken token) override;

 private:
  bool _isPureStreakCompleted = false;
};

}  // namespace Common::Tutorial
