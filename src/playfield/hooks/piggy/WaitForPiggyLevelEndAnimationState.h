/*
 * Holds up the end of a level between the start and the end event of the piggy show. A status
 * provider decides whether there is anything to wait for; if not, the state goes straight back to
 * the previous one.
 */
#pragma once
#include "presentation/windows/popups/PopupStates.h"

namespace Common {
class PiggyLevelEndAnimationStartEvent : public AnonymousControllerEvent {};
class PiggyLevelEndAnimationEndEvent : public AnonymousControllerEvent {};
}  // namespace Common

namespace Features::Playfield {

/// Whether the piggy bank takes part in the level.
struct IPiggyPlayfieldStatusProvider {
  virtual ~IPiggyPlayfieldStatusProvider() = default;
  virtual bool WasPiggyInitialized() const = 0;
};

class WaitForPiggyLevelEndAnimationState : public Common::WaitForBaseState<Common::PiggyLevelEndAnimationStartEvent,
                                                                           Common::PiggyLevelEndAnimationEndEvent> {
 public:
  explicit WaitForPiggyLevelEndAnimationState(Ref<IPiggyPlayfieldStatusProvider> piggy) : _piggy(std::move(piggy)) {}

 protected:
  Task<> OnInitialize(Common::PiggyLevelEndAnimationStartEvent start, CancellationToken token) override {
    // The base class does the waiting, so skipping its OnInitialize means that no end event is
    // awaited in a level without the piggy.
    if (_piggy->WasPiggyInitialized()) return WaitForBaseState::OnInitialize(start, std::move(token));
    GoToPreviousState();
    return {};
  }

 private:
  Ref<IPiggyPlayfieldStatusProvider> _piggy;
};

}  // namespace Features::Playfield
