/*
 * Turns taps on badges into popups on the state stack. Each decorator subscribes while its machine
 * initializes, then wraps its root state with the message or offer as payload. Both go through the
 * same check of the stack.
 */
#include "store/offers/badges/BadgeDecorators.h"

#include "framework/states/StackController.h"

namespace Features::Offers {

// The size alone isn't enough, as a switch may be pending while one state is on the stack. A
// refused tap is dropped, not kept for later.
static void ShowOverIdleHub(IStackController& machine, StackEntry state) {
  if (machine.StackSize() == 1 && !machine.HasPendingSwitch()) machine.ShowNow(std::move(state));
}

Task<> ShowInAppStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  Listen(_clicks->BadgeClicked, [this](InAppRef inApp) {
    ShowOverIdleHub(*_stackController,
                    StateMachineTools::GoTo(_root).IgnoreInHistory().WithPayload(ShowInAppRootPayload{inApp}));
  });
  return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
}

Task<> ShowPersonalOfferStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  Listen(_clicks->BadgeClicked, [this] {
    // The event carries no offer, so it is looked up at the tap, when it may have ended.
    auto offer = _offers->ActiveOffer();
    if (!offer) return;
    ShowOverIdleHub(*_stackController, StateMachineTools::GoTo(_root).IgnoreInHistory().WithPayload(
                                           ShowPersonalOfferPopupRootPayload{offer}));
  });
  return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
}

}  // namespace Features::Offers
