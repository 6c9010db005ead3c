#pragma once
#include "base/Container.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/PlayfieldRequests.h"
#include "presentation/windows/popups/PopupStates.h"

// The steps at the end of a level. Each sets something off in the level's systems and waits until these say that it is
// over. They have no time-out.

namespace Features::Playfield {

class WaitForAllAnimationEndState
    : public Common::WaitForBaseState<Common::WaitAllAnimationStartEvent, Common::WaitAllAnimationEndEvent> {};
class WaitForAfterGamePlayfieldState
    : public Common::WaitForBaseState<Common::WinAnimationPlayfieldStartEvent, Common::WinAnimationPlayfieldEndEvent> {
};
class WaitForExplodePlayfieldState
    : public Common::WaitForBaseState<Common::ExplodePlayfieldStartEvent, Common::ExplodePlayfieldEndEvent> {};
class WaitForPlayfieldFadeAnimationState
    : public Common::WaitForBaseState<Common::PlayfieldFadeStartEvent, Common::PlayfieldFadeEndEvent> {
 public:
  static Common::PlayfieldFadeStartEvent PayloadFor(const FinishPlayfieldEvent& finish) {
    return Common::PlayfieldFadeStartEvent(finish.IsWon);
  }
};

/// Whether the piggy bank takes part in the level.
struct IPiggyPlayfieldStatusProvider {
  virtual ~IPiggyPlayfieldStatusProvider() = default;
  virtual bool WasPiggyInitialized() const = 0;
};

class WaitForPiggyLevelEndAnimationState : public Common::WaitForBaseState<Common::PiggyLevelEndAnimationStartEvent,
                                                                           Common::PiggyLevelEndAnimationEndEvent> {
 public:
  explicit WaitForPiggyLevelEndAnimationState(Optional<IPiggyPlayfieldStatusProvider> piggy)
      : _piggy(std::move(piggy)) {}

 protected:
  Task<> OnInitialize(Common::PiggyLevelEndAnimationStartEvent start, CancellationToken token) override {
    if (_piggy && _piggy->WasPiggyInitialized()) return WaitForBaseState::OnInitialize(start, std::move(token));
    GoToPreviousState();
    return {};
  }

 private:
  Ref<IPiggyPlayfieldStatusProvider> _piggy;
};

class WaitForWinStreakLevelEndAnimationState
    : public Common::WaitForBaseState<Common::WinStreakLevelEndAnimationStartEvent,
                                      Common::WinStreakLevelEndAnimationEndEvent> {
 public:
  explicit WaitForWinStreakLevelEndAnimationState(Ref<Data::LevelPropertyBase> deal) : _deal(std::move(deal)) {}

 protected:
  Task<> OnInitialize(Common::WinStreakLevelEndAnimationStartEvent start, CancellationToken token) override {
    if (_deal->HasWinStreak) return WaitForBaseState::OnInitialize(start, std::move(token));
    GoToPreviousState();
    return {};
  }

 private:
  Ref<Data::LevelPropertyBase> _deal;
};

}  // namespace Features::Playfield
