#include "store/shop/StoreRootState.h"

#include "common/player/queries/LocalPurchaseQueries.h"

namespace Features::Store {

static bool Holds(StoreChainCondition condition, const Common::RequestStoreStateEvent& request) {
  switch (condition) {
    case StoreChainCondition::OutsideOfLevels: return !Common::IsRequestedFromPlayfield(request.PurchaseSourceType);
    case StoreChainCondition::WithOfferPreview:
      return request.PersonalOfferTriggerBeforeOpen != Common::PersonalOfferTrigger::Undefined;
    default: return true;
  }
}

Task<> StoreRootStateImplementation::OnInitialize(Common::RequestStoreStateEvent request, CancellationToken token) {
  _backAfterClose = request.BackAfterClose;
  _backAfterSuccess = request.BackAfterSuccess;
  std::vector<StackEntry> states;
  for (auto& entry : _chain) {
    if (Holds(entry.Row().When, request)) states.push_back(entry.Create()->Make({request, _result}));
  }
  _machine = Children().Create(_machineFactory);
  return _machine->Initialize(std::move(states), std::move(token));
}

Task<StackInstruction> StoreRootStateImplementation::RunningForResult(CancellationToken token) {
  _inApps->Reached(Offers::InAppMoment::AfterPurchase);
  co_await _machine->Execute(token);
  if (!_result->IsSuccessfulPayment) _inApps->Withdrawn(Offers::InAppMoment::AfterPurchase);
  if (token.IsCancelled()) co_return StateMachineTools::Exit();
  auto& last = _machine->Result().Value;
  if (last && last->Entry && !last->Entry->IsExitControllerInfo()) {
    auto exit = std::make_shared<StackedControllerInfo>(*last->Entry);
    exit->IsFinalState = true;  // the machine's result no longer says so
    co_return StackEntry(exit);
  }
  auto& next = _result->IsSuccessfulPayment ? _backAfterSuccess : _backAfterClose;
  co_return next.HasValue() ? next : GoBack();
}

bool StoreRootStateImplementation::HandleEvent(const ControllerEvent& event) {
  if (event.As<CloseStoreEvent>()) _result->IsSuccessfulPayment = true;
  return false;
}

}  // namespace Features::Store
