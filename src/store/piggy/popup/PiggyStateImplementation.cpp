#include "store/piggy/popup/PiggyStateImplementation.h"

namespace Features::Piggy {

std::vector<StackEntry> PiggyStateImplementation::GetChainOfStates(PiggyPopupRequestSource source) const {
  using StateMachineTools::GoTo;
  if (!_use.Online->IsOnline()) {
    return {
        GoTo(_use.NoInternet).WithPayload(GetPiggyNoInternetPopupRequest(_use.Canvas->BackgroundCanvasTransform()))};
  }
  auto popup = GoTo(_use.Popup).WithPayload(source);
  if (source != PiggyPopupRequestSource::Click) return {popup};
  return {GoTo(_use.InApps).WithPayload(Offers::CommonPurchaseTriggerInAppsRootPayload()), popup};
}

Task<> PiggyStateImplementation::OnInitialize(RequestPiggyState request, CancellationToken token) {
  _machine = Children().Create(_use.Machine);
  return _machine->Initialize(GetChainOfStates(request.PiggyPopupSource), std::move(token));
}

Task<StackInstruction> PiggyStateImplementation::RunningForResult(CancellationToken token) {
  co_await _machine->Execute(token);
  if (token.IsCancelled()) co_return StateMachineTools::Exit();
  auto& last = _machine->Result().Value;
  if (!last || !last->Entry || last->Entry->IsExitControllerInfo()) co_return GoBack();

  // A message has led to another root state, so the map ends too.
  auto exit = std::make_shared<StackedControllerInfo>(*last->Entry);
  exit->IsFinalState = true;
  co_return StackEntry(exit);
}

}  // namespace Features::Piggy
