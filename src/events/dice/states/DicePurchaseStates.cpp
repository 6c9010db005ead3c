/*
 * Offers dice to a player who has run out and carries out the purchase. The popup state loads the
 * products beside its opening and hands the first one on as payload. The purchase state holds the
 * dice count from its opening until its resources are released, runs the payment as a child, and
 * then either tells of the failure or opens the window with thanks.
 */
#include "events/dice/states/DicePurchaseStates.h"

#include "base/EnumNames.h"
#include "base/FrameLoop.h"

namespace Features::DiceQuest {

Task<> DiceQuestOutOfDiceState::OnOpen(CancellationToken token) {
  constexpr double kPatience = 0.5;  // products that come later change the open popup
  token = GetCancellationToken(token);
  co_await OpenWindow("OutOfRollsPopup", _use.Canvas->CanvasTransform(), token);
  co_await View().InitView();
  OnTap(View().GoPlayClicked, [this] { BubbleEvent(ExitFromDiceQuestRequestedEvent()); });
  // The product is read at the tap and not here, since it may arrive after the popup has opened.
  OnTap(View().BuyClicked, [this] { Complete(GoTo(_use.Purchase).Forward().WithPayload(_product)); });
  CheckAvailableProducts(token).Forget();
  double end = FrameLoop::Main().Now() + kPatience;
  // A product that comes after 0.2 seconds ends the wait there; one that takes 2 seconds lets the
  // popup open at 0.5 without it.
  co_await WaitUntil([&] { return _product || FrameLoop::Main().Now() > end; }, token);
}

Task<> DiceQuestOutOfDiceState::CheckAvailableProducts(CancellationToken token) {
  auto page = co_await _use.Payments->GetShopProducts(Common::ShopProductsGroupType::DICE_QUEST, token);
  // The token is tested before View() is touched, as the popup may have closed during the request.
  if (token.IsCancelled() || page.Result != Payments::ShopProductsReceivedResult::Ok || page.ShopProducts.empty()) {
    co_return;
  }
  Logger().Information("Successfully loaded DiceQuest products");
  _product = page.ShopProducts[0];
  View().SetProduct(*_product);
  _use.Analytics->SendImpressionOutOfDicePopup();
}

Task<> DiceQuestPurchaseState::OnOpen(CancellationToken) {
  _use.Analytics->SendImpressionOutOfDiceBuyClicked();
  Resources().Attach(_use.Monitor->HoldDice());
  return {};
}

Task<> DiceQuestPurchaseState::OnShow(CancellationToken token) {
  token = GetCancellationToken(token);
  auto product = Payload();
  Payments::PurchaseRequest purchase{.Product = product,
                                     .Source = {Common::PurchaseSourceType::DICE_QUEST_OUT_OF_DICE_PROTOCOL}};
  auto result = co_await Children().RunToDisposeForResult(_use.Purchase, {purchase}, {.Token = token});
  token.ThrowIfCancelled();
  // Any result but Rewarded leads back to the board, without the purchase event and without
  // thanks.
  if (result.Result != Payments::PurchasingResult::Rewarded) {
    Logger().Information("Purchasing product: " + std::to_string(product->PaymentPageOptionId) +
                         ". Purchase result: " + ToText(result.Result));
    co_await _use.Failure.Tell(*this, result, token);
    co_return Complete(BackToBoard());
  }
  _use.Analytics->SendDicePurchase(*product, result.ZebPaymentsTransactionTicket, _use.Time->GetCurrentTime());
  // Opened this late on purpose: until then HasWindow is false, which is how OnClose knows that
  // the payment is still running.
  co_await OpenWindow("DiceQuestPurchaseSuccessfulPopup", _use.Canvas->CanvasTransform(), token);
  View().SetupView(Common::SkuId::DiceQuestDice, product->DiceQuestDice, product->BenefitPoints);
  OnTap(View().TakeClicked, &DiceQuestPurchaseState::OnClose);
  co_await DiceQuestWindowState::OnShow(token);
}

Task<> DiceQuestPurchaseState::OnClose() {
  if (!HasWindow()) return {};  // a purchase that is under way goes on
  return CompleteWhenHidden(BackToBoard());
}

}  // namespace Features::DiceQuest
