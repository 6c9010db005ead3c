/*
 * Defines the level end step that waits for the carrot celebration, and the pair of events it is
 * built on. For a deal without a win streak the step goes straight back to the previous state.
 */
#pragma once
#include "playfield/data/LevelProperty.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Common {
class WinStreakLevelEndAnimationStartEvent : public AnonymousControllerEvent {};
class WinStreakLevelEndAnimationEndEvent : public AnonymousControllerEvent {};
}  // namespace Common

namespace Features::Playfield {

/// Carrots are only celebrated where the deal has them.
class WaitForWinStreakLevelEndAnimationState
    : public Common::WaitForBaseState<Common::WinStreakLevelEndAnimationStartEvent,
                                      Common::WinStreakLevelEndAnimationEndEvent> {
 public:
  explicit WaitForWinStreakLevelEndAnimationState(Ref<Data::LevelPropertyBase> deal) : _deal(std::move(deal)) {}

 protected:
  Task<> OnInitialize(Common::WinStreakLevelEndAnimationStartEvent start, CancellationToken token) override {
    // The base's task is passed on directly, so nothing here runs after the wait.
    if (_deal->HasWinStreak) return WaitForBaseState::OnInitialize(start, std::move(token));
    // The base's OnInitialize is skipped in this case, so the step must leave by itself.
    GoToPreviousState();
    return {};
  }

 private:
  Ref<Data::LevelPropertyBase> _deal;
};

}  // namespace Features::Playfield
