#pragma once
#include "base/JoinTable.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "map/hub/api/OutOfCreditsEvent.h"
#include "presentation/flows/Background.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "store/purchase/api/IPurchaseConsumeHandler.h"
#include "store/purchase/api/PurchasePopups.h"
#include "store/purchase/api/PurchaseWithLoaderController.h"
#include "store/shop/StoreAnalytics.h"
#include "store/shop/StoreSkins.h"
#include "store/shop/StoreSuccessPopupController.h"
#include "store/shop/api/StorePopupPart.h"

namespace Features::Store {

/// The shop: loads what is for sale, shows it, and sells until the player leaves or has bought something.
class StorePopupState : public KeepsPayload<State<Common::RequestStoreStateEvent>>,
                        public Common::OpensViews,
                        public Common::UseBackgroundAttribute {
 public:
  static constexpr auto StorePopupKey = "StorePopup", StoreCreditsKey = "StoreCreditsProduct",
                        StoreBundleKey = "StoreBundleProduct";

  struct Needs {
    Ref<Payments::IPaymentsFacade> Catalogue;
    Ref<Payments::IPurchaseConsumeHandler> Consumer;
    Ref<StoreSkins> Skins;
    Ref<StoreAnalytics> Analytics;
    Ref<Hub::OutOfCreditsEvent> OutOfCredits;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Factory<Common::LoaderController> Loader;
    Factory<MonetizationAreaDataLoaderController> AreaLoader;
    Factory<Payments::PurchaseWithLoaderController> Purchase;
    Factory<StoreSuccessPopupController> SuccessPopup;
    Factory<Payments::PurchaseFailedPopupController> CancelledPopup;
    Factory<Payments::PaymentsResultPopupsController> ErrorPopup;
    Factory<Common::NativePopupController> Alert;
    Joined<StorePopupParts> Parts;
  };
  explicit StorePopupState(Needs needs) : _use(std::move(needs)) {}

  /// Closes the popup above the shop, else the shop. Like the close button, it doesn't leave a payment that is under
  /// way: what follows a purchase comes when the shop closes.
  void OnBackKeyPressed() override;

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void Leave(StackInstruction answer);
  /// A failure is logged and closes the shop.
  Task<> Guarded(Task<> work);

  Task<> Open(CancellationToken token);
  Task<> LoadProductsAndMonetizationArea(CancellationToken token);
  Task<> ShowLoadError(CancellationToken token);
  Task<> CreateView(CancellationToken token);
  Task<> ShowPopup(CancellationToken token);
  void OnLeaveRequested(const StackInstruction& next);

  Task<> OnProductClicked(int index);
  Task<> ProcessPurchase(int index, CancellationToken token);
  Task<Payments::PurchasingResultDescription> Pay(Ref<ShopProduct> product, CancellationToken token);
  Ref<ShopProduct>& ProductAt(int index);
  void ChangeProduct(int index, const Ref<ShopProduct>& product);
  Task<> Celebrate(int index, CancellationToken token);
  Task<> FailedPopup(Payments::PurchasingResultDescription result, CancellationToken token);
  Task<> ShowAlert(Common::NativeAlertConfig alert, CancellationToken token);
  /// Runs a popup above the shop until the player ends it, also by the back key.
  Task<> RunPopup(std::function<Task<>(CancellationToken)> popup, CancellationToken token);
  StoreAnalytics::Seen GetMaxShownIndexes() const;

  Needs _use;
  CancellationSource _run;
  std::optional<CancellationSource> _popup;  // while one stands above the shop
  Payments::ShopProductsReceivedResultDescription _page;
  std::optional<MonetizationAreaData> _area;
  StoreLayout _layout;
  Engine::Link<StorePopupView> _view;
  Ref<StorePopupViewModel> _viewModel = std::make_shared<StorePopupViewModel>();
  bool _isShown = false, _isOpen = false, _isPurchasing = false, _isPaying = false;
  Ref<ShopProduct> _purchasedProduct;  // once it is granted
  Engine::Link<Engine::Node> _creditsParticleSource;
};

}  // namespace Features::Store
