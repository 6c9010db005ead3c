#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "framework/controllers/Controller.h"
#include "net/http/INetworkHttpClient.h"
#include "store/purchase/api/IPaymentsFacade.h"

// The promotion at the left end of the shop: a picture from the server, with or without a product.
namespace Features::Store {

struct MonetizationAreaConfig : Common::JsonData {
  std::string Type;  ///< "STATIC" or "PAYMENT_PAGE"
  std::string PromotionName, AssetId;
  std::int32_t PaymentPageId = 0, OfferLimit = 0;
  static void Describe(Fields<MonetizationAreaConfig>& f);
};

struct MonetizationAreaConfigResponse {
  std::optional<MonetizationAreaConfig> Config;
  std::int64_t AvailableOffersCount = 0;  ///< -1: without a limit
  static void Describe(Fields<MonetizationAreaConfigResponse>& f);
};

struct MonetizationAreaData {
  MonetizationAreaConfig Config;
  std::int64_t AvailableOffersCount = 0;
  Ref<Common::ShopProduct> Product = {};  ///< the first of its payment page

  bool IsPaymentPage() const { return Config.Type == "PAYMENT_PAGE"; }
  bool IsActive() const {
    bool hasOffers = AvailableOffersCount > 0 || (AvailableOffersCount == -1 && !Config.AssetId.empty());
    return hasOffers && (Product || !IsPaymentPage());
  }
};

class MonetizationAreaNetworkModule : public Http::NetworkModuleBase {
 public:
  MonetizationAreaNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : NetworkModuleBase(std::move(client), server, "brm-purchase-monetization-area/public") {}

  /// None where the call has failed.
  Task<Ref<MonetizationAreaConfigResponse>> GetMonetizationAreaConfig(CancellationToken token);
};

/// Answers with none while the area is switched off or can't be had.
class MonetizationAreaDataLoaderController : public ControllerWithResult<std::optional<MonetizationAreaData>> {
 public:
  MonetizationAreaDataLoaderController(Ref<MonetizationAreaNetworkModule> network,
                                       Ref<Payments::IPaymentsFacade> payments,
                                       Ref<Common::ISegmentationProvider> flags)
      : _network(std::move(network)), _payments(std::move(payments)), _flags(std::move(flags)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<std::optional<MonetizationAreaData>> RunningForResult(CancellationToken token) override;

  Ref<MonetizationAreaNetworkModule> _network;
  Ref<Payments::IPaymentsFacade> _payments;
  Ref<Common::ISegmentationProvider> _flags;
};

}  // namespace Features::Store
