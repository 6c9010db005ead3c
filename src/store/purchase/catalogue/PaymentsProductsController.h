#pragma once
#include "base/Log.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/session/Session.h"
#include "net/payments/PaymentPages.h"
#include "store/purchase/catalogue/CachedProductsProvider.h"
#include "store/purchase/reports/PaymentsAnalytics.h"
#include "store/purchase/store/StoreRequestExecutor.h"

namespace Features::Payments {

/// A payment page is asked for by its group, or else by its id.
struct PageRequest {
  std::optional<ShopProductsGroupType> GroupType = {};
  std::int32_t PageId = 0;

  ShopProductsGroupType Group() const { return GroupType.value_or(ShopProductsGroupType::UNDEFINED); }
};

/// Finds what can be bought on a screen: the server's page, with the store's prices.
class PaymentsProductsController : public Object {
 public:
  static constexpr auto BrmPaymentPageApiServicePath = "brm-payment-presentation-service/public";

  struct Needs {
    Http::AuthorizedHttpService Http;
    Ref<Common::ServerSideInfo> Server;
    Ref<BaseStoreRequestExecutor> Executor;
    Ref<CachedProductsProvider> Cache;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<PaymentsAnalytics> Analytics;
  };
  explicit PaymentsProductsController(Needs needs);

  /// Products that the store doesn't know are left out.
  Task<ShopProductsReceivedResultDescription> GetShopProducts(PageRequest request, CancellationToken token);
  void SetStoreResponseResult(const StoreResponse& response);

 private:
  /// The page has no products where the service fails.
  Task<PaymentPageDescription> GetPaymentPageDescription(PageRequest request, CancellationToken token);
  Task<bool> UpdateShopProductsFromStore(ShopProducts products, CancellationToken token);
  ShopProductsReceivedResult WhenOnline(ShopProductsReceivedResult failure) const;

  Needs _use;
  Ref<Zeb::Payments::PaymentPageApiService> _pages;
  Ref<ILogger> _logger = GetLogger<PaymentsProductsController>();
  std::map<std::string, bool> _finishedFetches;  // by the request's id: whether it went well
};

}  // namespace Features::Payments
