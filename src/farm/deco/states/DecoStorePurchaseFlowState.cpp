/*
 * Asks the server for the purchase, then on success plays it in the open popup and moves on to
 * placement, or on failure returns to the previous state.
 */
#include "farm/deco/states/DecoStorePurchaseFlowState.h"

namespace Features::Deco {

Task<StackInstruction> DecoStorePurchaseFlowState::RunningForResult(CancellationToken token) {
  SendRequestWithHandle(token).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> DecoStorePurchaseFlowState::OnSuccess(PurchasePackage package, CancellationToken token) {
  _use.Meters->Update(Common::RewardSkuId::DecoCurrency,
                      {.PlayAudio = true, .Deceleration = _use.Popup->CurrencyDecreaseDuration()});
  co_await _use.Popup->AnimatePurchase(Payload().DecoId, _use.Store->GetProgressInfo(), token);
  // A cancelled flow stops here, before it reports the impression or picks a next state.
  token.ThrowIfCancelled();
  _use.Analytics->SendImpression(DecoCollectionEventNames::MoveToFarmAfterPurchaseImpression);
  // The item goes to placement either way; pending prizes only add the prize check before it in
  // the list.
  if (HasPendingPrizes(*package.Response)) {
    Complete(StateMachineTools::ManyStates()
                 .GoTo(_use.PrizeCheck)
                 .WithoutPayload()
                 .GoTo(_use.Placement)
                 .WithPayload({Payload()})
                 .Done());
  } else {
    Complete(GoTo(_use.Placement).WithPayload({Payload()}));
  }
}

Task<> DecoStorePurchaseFlowState::OnFail(Outcome, CancellationToken) {
  GoToPreviousState();
  return {};
}

}  // namespace Features::Deco
