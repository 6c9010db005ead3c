#include "store/piggy/popup/PiggyPopupPurchaseState.h"

#include "base/EnumNames.h"

namespace Features::Piggy {

Task<StackInstruction> PiggyPopupPurchaseState::RunningForResult(CancellationToken token) {
  auto offer = _use.Data->ProductData;
  if (!offer.IsGoodDeal && co_await RunPiggyLesson(*this, _use.NotAGoodDeal, token)) co_return GoBack();

  _use.InApps->Reached(Offers::InAppMoment::AfterPurchase);
  auto appearanceId = _use.Progress->Get()->AppearanceId;
  Payments::PurchaseRequest purchase{.Product = offer.Product,
                                     .Source = {Common::PurchaseSourceType::PIGGY_POPUP, appearanceId.value_or("")},
                                     .UseDefaultAnimation = false};
  auto result = co_await Children().RunToDisposeForResult(
      _use.Purchase, {purchase, Common::LoaderType::PiggyPurchasing()}, {.Token = token});
  token.ThrowIfCancelled();
  Logger().Information("Piggy: Purchasing product: " + std::to_string(offer.Product->PaymentPageOptionId) +
                       ". Purchase result: " + ToText(result.Result));

  if (result.Result == Payments::PurchasingResult::Rewarded) {
    _use.Analytics->SendBonusEvent(*result.ShopProduct, result.ZebPaymentsTransactionTicket, appearanceId);
    _use.Saves->RequestSave();
    co_return GoTo(_use.Reward).Forward().WithoutPayload();  // coming back here would buy again
  }
  _use.InApps->Withdrawn(Offers::InAppMoment::AfterPurchase);
  _hasFailed = true;
  ShowFailure(result, token).Forget();
  co_return co_await State::RunningForResult(token);
}

Task<> PiggyPopupPurchaseState::ShowFailure(Payments::PurchasingResultDescription result, CancellationToken token) {
  try {
    co_await Children().RunToDispose(_use.ResultPopup, {_use.Overlay->Transform(), result}, {.Token = token});
  } catch (const std::exception&) {  // the popup has logged its failure
  }
  GoToPreviousState();
}

void PiggyPopupPurchaseState::OnBackKeyPressed() {
  if (_hasFailed) GoToPreviousState();
}

}  // namespace Features::Piggy
