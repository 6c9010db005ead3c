/*
 * Buys one product of a personal offer while a loader covers the screen. A transaction is opened
 * with the offers' server first, and its ticket is then passed on to the free or the paid
 * purchase. Failures to open one and timeouts come back as a purchase result, not as an error.
 */
#include "store/offers/personal/PersonalOfferPurchaseProductController.h"

#include "base/Timeout.h"
#include "common/localization/Localization.h"
#include "common/player/purchases/ShopProducts.h"
#include "store/offers/OffersTerms.h"

namespace Features::Offers {

static constexpr auto kPurchaseSource = Common::PurchaseSourceType::PERSONAL_OFFER_ZEB;

Task<Payments::PurchasingResultDescription> PersonalOfferPurchaseProductController::RunningForResult(
    CancellationToken token) {
  auto& product = Payload().ProductToPurchase;
  if (!_use.Online->IsOnline()) {
    Logger().Information("No internet");
    co_return Payments::PurchasingResultDescription{.ShopProduct = product};
  }
  auto text = co_await Common::GetTranslation(Common::Localization::PersonalOffers::PersonalOfferLoader_PurchasingText);
  token.ThrowIfCancelled();
  co_await Children().Run(_use.Loader, {_use.Overlay->Transform(), text}, {.Token = token});  // it hides with the stop
  token.ThrowIfCancelled();
  auto purchase = co_await PurchasePersonalOfferProduct(token);
  Logger().Information("Purchasing product: " + std::to_string(product->PaymentPageOptionId) +
                       " Purchase result: " + ToText(purchase.Result));
  co_return purchase;
}

Task<Payments::PurchasingResultDescription> PersonalOfferPurchaseProductController::PurchasePersonalOfferProduct(
    CancellationToken token) {
  using enum Payments::PurchasingErrorResult;
  auto& product = Payload().ProductToPurchase;
  bool isFree = Common::IsFree(*product);
  // Stays empty both when the server gives no ticket and when the wait runs out, so the two end
  // alike for a paid product.
  std::optional<std::int64_t> ticket;
  try {
    // For a free product the time limit spans opening and taking together. For a paid one it
    // covers the opening alone, so the payment itself isn't cut short by it.
    if (isFree) co_return co_await WaitInTime(TakeFreeProduct(), token);
    ticket = co_await WaitInTime(OpenTransaction(), token);
  } catch (const TimedOut&) {  // what costs nothing is restored when it comes
  }
  if (!ticket) {
    // A free product gets here by a timeout alone, since its other results return inside the try.
    // A paid one without a ticket counts as cancelled, because its payment hasn't begun.
    co_return Payments::PurchasingResultDescription::Failed(
        isFree ? PurchaseWasFailedAndRecoveryWillProceed : PurchaseWasCancelled, product);
  }
  // Stands outside the try on purpose of its result: a TimedOut thrown while paying must not be
  // turned into PurchaseWasCancelled.
  co_return co_await _use.Paid->PurchaseShopProduct({product, {kPurchaseSource}, false, {}, std::to_string(*ticket)},
                                                    token);
}

Task<Payments::PurchasingResultDescription> PersonalOfferPurchaseProductController::TakeFreeProduct() {
  auto product = Payload().ProductToPurchase;
  auto ticket = co_await OpenTransaction();
  // No ticket in time for the limit means a refusal or an error, and this is reported as
  // cancelled; recovery is announced for a timeout only.
  if (!ticket) {
    co_return Payments::PurchasingResultDescription::Failed(Payments::PurchasingErrorResult::PurchaseWasCancelled,
                                                            product);
  }
  co_return co_await _use.Free->ContinuePurchaseShopProductTransaction(
      {product, {kPurchaseSource}, std::to_string(*ticket)}, {});
}

Task<std::optional<std::int64_t>> PersonalOfferPurchaseProductController::OpenTransaction() {
  auto attributeId = Payload().ProductToPurchase->PaymentPageAttributeId;
  try {
    auto ticket = co_await _use.Client->PurchaseAsync(Payload().OfferId, attributeId, int(kPurchaseSource), {});
    // Returns before the analytics call below, which is reached both by an empty answer and by a
    // caught error.
    if (ticket) co_return ticket;
  } catch (const Error& error) {
    Logger().Information("Error create transaction for offer:\n" + std::string(error.what()));
  }
  _use.Analytics->PersonalOfferStartTransactionFailed(Payload().OfferId, attributeId);
  co_return std::nullopt;
}

}  // namespace Features::Offers
