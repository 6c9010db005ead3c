#pragma once
#include "store/offers/OfferAssets.h"
#include "store/offers/personal/PersonalOfferData.h"
#include "store/purchase/api/IPaymentsFacade.h"

namespace Features::Offers {

struct LoadingPersonalOfferResultData {
  LoadingPersonalOfferStatus LoadingStatus = LoadingPersonalOfferStatus::Undefined;
  OfferRef PersonalOffer = {};  ///< of a success
};

/// Completes the server's offer with its products and its look, which must have one layout for each product.
class PersonalOfferDataProvider : public Object {
 public:
  PersonalOfferDataProvider(Ref<Payments::IPaymentsFacade> payments, Ref<OfferAssetsProvider> assets)
      : _payments(std::move(payments)), _assets(std::move(assets)) {}

  Task<LoadingPersonalOfferResultData> TryLoadOfferData(OfferInfo offer, CancellationToken token);

 private:
  /// Empty when they didn't come.
  Task<Payments::ShopProducts> LoadProducts(std::optional<std::int32_t> paymentPageId, CancellationToken token);
  Task<bool> IsPersonalOfferDataValid(OfferRef offer, CancellationToken token);

  Ref<Payments::IPaymentsFacade> _payments;
  Ref<OfferAssetsProvider> _assets;
  Ref<ILogger> _logger = GetLogger<PersonalOfferDataProvider>();
};

}  // namespace Features::Offers
