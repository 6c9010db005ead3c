/*
 * Takes restored products out of their queues and shows them, one at a time, while a single state
 * is on the stack. It tries at the start, at each queue's event and after a state has stopped, so
 * a product that had to wait at one moment is taken at a later one.
 */
#include "map/hub/decorators/PurchaseRestoreStateMachineDecorator.h"

namespace Common {

Task<> PurchaseRestoreStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  co_await BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  // Finds products that were queued before the subscriptions below existed.
  TryShowRestorePopup();
  for (auto& queue : _queues) {
    Subscriptions().Attach(
        queue->ProductTransactionRestored.Subscribe(this, &PurchaseRestoreStateMachineDecorator::TryShowRestorePopup));
  }
}

Task<> PurchaseRestoreStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  TryShowRestorePopup();
  return {};
}

void PurchaseRestoreStateMachineDecorator::TryShowRestorePopup() {
  // Only a product whose state is sure to run leaves its queue: that state grants it.
  if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
  auto queue = std::ranges::find_if(_queues, [](auto& each) { return each->HasRestoredProductInQueue(); });
  if (queue == _queues.end()) return;
  auto product = (*queue)->DequeueRestoredProduct();
  _stackController->ShowNow(
      StateMachineTools::GoTo(_purchaseRestoredState).WithPayload({_overlayCanvas->Transform(), product}));
}

}  // namespace Common
