/*
 * Loads the shop's promotion area and, if it is a payment page, the product that belongs to it.
 * The loader checks the feature flag, asks the network module for the configuration and then the
 * payments service for the page. An empty result means that there is no area to show.
 */
#include "store/shop/MonetizationArea.h"

#include "base/Log.h"
#include "store/shop/api/StoreFlags.h"

namespace Features::Store {

void MonetizationAreaConfig::Describe(Fields<MonetizationAreaConfig>& f) {
  f("type", &MonetizationAreaConfig::Type);
  f("promotionName", &MonetizationAreaConfig::PromotionName);
  f("assetImageId", &MonetizationAreaConfig::AssetId);
  f("paymentPageId", &MonetizationAreaConfig::PaymentPageId);
  f("offerLimit", &MonetizationAreaConfig::OfferLimit);
}

void MonetizationAreaConfigResponse::Describe(Fields<MonetizationAreaConfigResponse>& f) {
  f("config", &MonetizationAreaConfigResponse::Config);
  f("availableOffersCount", &MonetizationAreaConfigResponse::AvailableOffersCount);
}

Task<Ref<MonetizationAreaConfigResponse>> MonetizationAreaNetworkModule::GetMonetizationAreaConfig(
    CancellationToken token) {
  constexpr Http::NetworkTimeoutSettings kShortTimeouts{500, 3000};  // the shop waits for it
  auto package = co_await _client->MakeRequest<MonetizationAreaConfigResponse>(
      UrlOf("config/monetization_area_v2"), Http::HttpMethod::Get, token, kShortTimeouts);
  Http::LogNetworkPackage(*GetLogger<MonetizationAreaNetworkModule>(), package);
  // Null stands for a failed request, which the loader treats like a response without a
  // configuration.
  co_return package.IsSuccess() ? package.Response : nullptr;
}

Task<std::optional<MonetizationAreaData>> MonetizationAreaDataLoaderController::RunningForResult(
    CancellationToken token) {
  if (!_flags->IsActiveFeature(Common::FeaturesID::MonetizationArea)) co_return std::nullopt;
  auto response = co_await _network->GetMonetizationAreaConfig(token);
  if (!response || !response->Config) co_return std::nullopt;
  MonetizationAreaData data{*response->Config, response->AvailableOffersCount};
  // Any other type is complete already, and no products are requested for it.
  if (!data.IsPaymentPage()) co_return data;

  if (data.Config.PaymentPageId < 1) Logger().Error("page type is payment, but pageId wrong, check config");
  auto page = co_await _payments->GetShopProducts(data.Config.PaymentPageId, token);
  // An empty page doesn't withdraw the area: it is returned without a product, so whoever uses it
  // must check Product. Of several products, only the first is taken.
  if (page.ShopProducts.empty()) {
    Logger().Warning("can't get monetization area payment page");
  } else {
    data.Product = page.ShopProducts.front();
  }
  co_return data;
}

}  // namespace Features::Store
