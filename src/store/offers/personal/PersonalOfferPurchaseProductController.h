#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/offers/clients/PersonalOffersClient.h"
#include "store/offers/personal/PersonalOffersAnalytics.h"
#include "store/purchase/api/IPaymentsFacade.h"

namespace Features::Offers {

struct PersonalOfferPurchaseProductRequest {
  std::string OfferId;
  Ref<Common::ShopProduct> ProductToPurchase;
};

/// Buys one product of an offer behind a loader: the offers service opens the transaction, and the purchase flow goes
/// on with its ticket. Offline the result is Undefined.
class PersonalOfferPurchaseProductController
    : public KeepsPayload<
          ControllerWithResult<PersonalOfferPurchaseProductRequest, Payments::PurchasingResultDescription>> {
 public:
  struct Needs {
    Ref<Zeb::PersonalOffers::PersonalOffersClient> Client;
    Ref<Payments::IPaymentsFacade> Paid;
    Ref<Payments::IFreePaymentsFacade> Free;
    Ref<PersonalOffersAnalytics> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Factory<Common::ElasticLoaderWithBackgroundController> Loader;
    Ref<Common::IOverlayCanvas> Overlay;
  };
  explicit PersonalOfferPurchaseProductController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<Payments::PurchasingResultDescription> RunningForResult(CancellationToken token) override;
  Task<Payments::PurchasingResultDescription> PurchasePersonalOfferProduct(CancellationToken token);
  /// Both go on when the screen no longer waits for them.
  Task<Payments::PurchasingResultDescription> TakeFreeProduct();
  Task<std::optional<std::int64_t>> OpenTransaction();  ///< none when it fails

  Needs _use;
};

}  // namespace Features::Offers
