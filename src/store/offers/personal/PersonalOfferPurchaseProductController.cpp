#include "store/offers/personal/PersonalOfferPurchaseProductController.h"

#include "common/localization/Localization.h"
#include "common/player/purchases/ShopProducts.h"
#include "store/offers/OffersTerms.h"

namespace Features::Offers {

static constexpr auto kPurchaseSource = Common::PurchaseSourceType::PERSONAL_OFFER_ZEB;

Task<Payments::PurchasingResultDescription> PersonalOfferPurchaseProductController::RunningForResult(
    CancellationToken token) {
  auto& product = _request.ProductToPurchase;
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
  auto& product = _request.ProductToPurchase;
  auto ticket = co_await CreateTransactionRequest(token);
  token.ThrowIfCancelled();
  if (!ticket) {
    _use.Analytics->PersonalOfferStartTransactionFailed(_request.OfferId, product->PaymentPageAttributeId);
    co_return Payments::PurchasingResultDescription::Failed(Payments::PurchasingErrorResult::PurchaseWasCancelled,
                                                            product);
  }
  auto ticketText = std::to_string(*ticket);
  if (Common::IsFree(*product)) {
    co_return co_await _use.Free->ContinuePurchaseShopProductTransaction({product, {kPurchaseSource}, ticketText},
                                                                         token);
  }
  co_return co_await _use.Paid->PurchaseShopProduct({product, {kPurchaseSource}, false, {}, ticketText}, token);
}

Task<std::optional<std::int64_t>> PersonalOfferPurchaseProductController::CreateTransactionRequest(
    CancellationToken token) {
  try {
    co_return co_await _use.Client->PurchaseAsync(_request.OfferId, _request.ProductToPurchase->PaymentPageAttributeId,
                                                  int(kPurchaseSource), token);
  } catch (const Error& error) {
    Logger().Information("Error create transaction for offer:\n" + std::string(error.what()));
  }
  co_return std::nullopt;
}

}  // namespace Features::Offers
