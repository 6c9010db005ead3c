/*
 * Turns an offer from the server into one that can be shown. It fetches the products of the
 * offer's payment page and the assets of its template, then checks that the two fit together. A
 * failure comes back as a status that names the step, while a cancellation leaves as an exception.
 */
#include "store/offers/personal/PersonalOfferDataProvider.h"

#include <fmt/format.h>

namespace Features::Offers {

Task<LoadingPersonalOfferResultData> PersonalOfferDataProvider::TryLoadOfferData(OfferInfo offer,
                                                                                 CancellationToken token) {
  using enum LoadingPersonalOfferStatus;
  auto page = LoadProducts(offer.PaymentPageId, token);
  auto download =
      co_await _assets->DownloadAssets<PersonalOfferAssets>(PersonalOfferAssets::GetAssetName(offer.TemplateId), token);
  // Both results are awaited before either is judged. When both have failed, the missing products
  // are what gets reported.
  auto products = co_await std::move(page);
  token.ThrowIfCancelled();
  if (products.empty()) {
    _logger->Information("Error loading offer information: Payment page description is not loaded");
    co_return {ProductReceivingFailed};
  }
  if (download != Assets::AssetStatus::Completed) {
    _logger->Information("Error loading offer information: Assets are not loaded");
    co_return {PackageUpdateFailed};
  }
  // The offer and its products are moved away here, so later steps must read them through loaded.
  auto loaded = std::make_shared<ActivePersonalOfferInfo>(std::move(offer), std::move(products));
  bool isValid = co_await IsPersonalOfferDataValid(loaded, token);
  token.ThrowIfCancelled();
  if (!isValid) co_return {ValidationFailed};
  co_return {Success, loaded};
}

Task<Payments::ShopProducts> PersonalOfferDataProvider::LoadProducts(std::optional<std::int32_t> paymentPageId,
                                                                     CancellationToken token) {
  // An offer without a page ends like one whose page failed: the empty list becomes
  // ProductReceivingFailed in TryLoadOfferData.
  if (!paymentPageId) co_return {};
  auto page = co_await _payments->GetShopProducts(*paymentPageId, token);
  if (page.Result != Payments::ShopProductsReceivedResult::Ok || page.ShopProducts.empty()) {
    _logger->Information("Can't receive products from payment service " + ToText(page.Result));
    co_return {};
  }
  _logger->Debug("Successfully loaded personal offer products");
  Payments::ShopProducts sorted;  // equal options keep the service's order
  for (auto& product : page.ShopProducts) {
    // Inserting behind equal ids keeps the list sorted at each step: options 2, 1, 2 become 1, 2,
    // 2, with the two equal ones in the order they came.
    sorted.insert(
        std::ranges::upper_bound(sorted, product->PaymentPageOptionId, {}, &Common::ShopProduct::PaymentPageOptionId),
        product);
  }
  co_return sorted;
}

Task<bool> PersonalOfferDataProvider::IsPersonalOfferDataValid(OfferRef offer, CancellationToken token) {
  auto& info = offer->OfferInfo;
  // The time has to be present but may be zero; without this check SecondsLeft would turn a
  // missing time into 0.
  if (info.OfferId.empty() || !info.TimeToFinishInSec || !info.OfferTypeId) {
    _logger->Information("Incorrect personal offer data:\nIt lacks its id, its time or its type");
    co_return false;
  }
  auto assets = co_await _assets->LoadAssetsFromCache<PersonalOfferAssets>(
      PersonalOfferAssets::GetAssetName(info.TemplateId), token);
  // Assets missing from the cache count as no layouts. The caller has already turned away an empty
  // product list, so they fail the comparison, just as three products with two layouts do.
  size_t products = offer->ShopProducts.size(), layouts = assets ? assets->LayoutsConfig->List.size() : 0;
  if (layouts == products) co_return true;
  _logger->Information(fmt::format(
      "Incorrect personal offer data:\nCount of products => {0}\nCount of layouts in assets =>{1}", products, layouts));
  co_return false;
}

}  // namespace Features::Offers
