#pragma once
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "store/offers/personal/PersonalOfferPurchaseProductController.h"
#include "store/offers/personal/PersonalOffersService.h"
#include "store/offers/personal/states/RootPersonalOfferState.h"
#include "store/offers/personal/views/PersonalOfferViews.h"
#include "store/purchase/api/IPurchaseConsumeHandler.h"
#include "store/purchase/api/PurchasePopups.h"

namespace Features::Offers {

/// `option` counts from 0.
PersonalOfferButtonViewType GetPersonalOfferButtonViewType(const ActivePersonalOfferInfo& offer, int option);

/// Empty for a reward that isn't shown.
Task<std::string> GetFormattedRewardCount(Common::SkuId sku, std::int64_t amount);

/// Shows an offer and sells its options. After a purchase the offer's next step, or another offer, follows at once.
class ShowPersonalOfferPopupState : public Common::WindowState<PersonalOfferPopupView, OfferRef> {
 public:
  static constexpr auto PersonalOfferPopupKey = "PersonalOfferPopup", PersonalOfferLayoutKey = "PersonalOfferLayout",
                        DynamicRewardItemKey = "PersonalOfferDynamicRewardItem";

  struct Needs {
    Ref<PersonalOffersService> Offers;
    Ref<PersonalOfferObserver> Observer;
    Ref<PersonalOfferPurchaseReceipt> Receipt;
    Ref<PersonalOffersAnalytics> Analytics;
    Ref<OfferAssetsProvider> Downloads;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<Common::IOverlayCanvas> Overlay;
    Ref<Payments::IPurchaseConsumeHandler> Consumer;
    Factory<PersonalOfferPurchaseProductController> Purchase;
    Factory<Payments::PurchaseSuccessPopupController> SuccessPopup;
    Factory<Payments::PaymentsResultPopupsController> ResultPopups;
    Factory<Payments::PurchaseFailedPopupController> FailedPopup;
    Factory<Common::GenericPopupController> StockPopup;
    Factory<Common::BackgroundAtCustomPlaceController> Background;
    Factory<ShowPersonalOfferPopupState> NextOffer;
  };
  explicit ShowPersonalOfferPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  using PurchaseResult = Payments::PurchasingResultDescription;

  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return CompleteWhenHidden(Exit()); }
  StackInstruction AfterFailure() override { return Exit(); }
  const ActivePersonalOfferInfo& Offer() const { return *Payload(); }
  bool IsOfferActive() const;
  Task<> AddLayout(int option, CancellationToken token);

  // A purchase is one tap: until it has ended, the back key and the offer's removal do nothing.
  Task<> TryBuyProduct(Ref<Common::ShopProduct> product);
  Task<PurchaseResult> ProcessPurchase(Ref<Common::ShopProduct> product, CancellationToken token);
  Task<> ShowWhyNotBought(PurchaseResult purchase, CancellationToken token);
  Task<> ShowPurchaseRewardAndWaitCollect(Ref<Common::ShopProduct> product, CancellationToken token);
  Task<> UpdateActiveOfferAfterPurchase();
  StackInstruction AfterSuccessPurchase();

  Needs _use;
  Ref<PersonalOfferAssets> _assets;
  OfferRef _newPersonalOfferAfterPurchase;
};

}  // namespace Features::Offers
