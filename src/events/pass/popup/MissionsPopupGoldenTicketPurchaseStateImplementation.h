/*
 * Declares the window state that sells the golden ticket, over the missions popup or on its own.
 * The payload tells which of the two it is, and that decides the window's parent and the way on
 * after a purchase. OnOpen fills the skin and product fields that the button and the purchase rely
 * on later. Purchase leaves its outcome in a field instead of returning it.
 */
#pragma once

#include "assets/features/IFeatureAssetsFacade.h"
#include "common/player/repositories/SaveNotifier.h"
#include "events/pass/popup/InnerState.h"
#include "events/pass/views/MissionsDialogViews.h"
#include "presentation/localization/Term.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/purchase/api/PurchasePopups.h"

namespace Features::Missions {

/// Goes back at once without its downloaded skin. Without a product it can only be closed.
class MissionsPopupGoldenTicketPurchaseStateImplementation
    : public Common::WindowBehind<MissionsPopupGoldenTicketPurchaseState, FarmerPassDynamicPurchasePopupView> {
 public:
  struct Needs {
    // Answers whether the ticket can be bought or awaits activation; asked before opening, after
    // loading and around each purchase.
    Ref<IMilestonesDataProvider> Trail;
    Ref<IMilestonesDataUpdater> TrailUpdater;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<Payments::IPaymentsFacade> Payments;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Common::AssetService::IFeatureAssetsFacade> Downloads;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<IMissionsPopupViewModel> Popup;
    Ref<Common::IBackgroundCanvasViewModel> Screen;
    Ref<Common::IOverlayCanvas> Overlay;
    Factory<Common::ElasticLoaderWithBackgroundController> Loader;
    Features::Payments::FailedSaleNeeds Failure;
    Factory<GoldenTicketActivationState> Activation;
    Factory<MissionsPopupState> MissionsPopup;
  };
  explicit MissionsPopupGoldenTicketPurchaseStateImplementation(Needs needs) : _use(std::move(needs)) {}
  // Empty on purpose of the flow: a press of the back key does nothing here, also while a purchase
  // runs behind its loader.
  void OnBackKeyPressed() override {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  // Opens the window after the skin has come, so HasWindow tells the caller whether loading got
  // that far.
  Task<> LoadAndSetupPopup(CancellationToken token);
  Task<Ref<Common::ShopProduct>> LoadProduct(CancellationToken token);
  Task<> OnPurchaseClicked();
  Task<> Purchase(CancellationToken token);
  /// The loader goes however the work ends.
  Task<> BehindLoader(Common::Localization::Term text,
                      Task<> (MissionsPopupGoldenTicketPurchaseStateImplementation::*work)(CancellationToken),
                      CancellationToken token);
  bool IsInPopup() const { return Payload() == MissionsDynamicPurchaseSourceType::Popup; }

  Needs _use;
  Ref<Common::AssetService::FeatureAssets> _skin;  // held while it is shown
  // Set once while opening. Null if the payment service failed or offered no such product.
  Ref<Common::ShopProduct> _goldenTicketShopProduct;
  Features::Payments::PurchasingResultDescription _purchase;  // the last one
};

}  // namespace Features::Missions
