#pragma once
#include "common/player/storage/SaveTroubles.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/OpensViews.h"
#include "store/purchase/api/PaymentRecords.h"
#include "store/purchase/api/PurchasePopupViews.h"

namespace Common {
class BackgroundAtCustomPlaceController;
class GenericPopupController;
class NativePopupController;
}  // namespace Common

// The popups that tell how a purchase has ended. The screen that sells runs them as children.
namespace Features::Payments {

struct PaymentsResultPopupsData {
  Engine::Link<Engine::Node> TargetTransform;
  Payments::PurchasingResultDescription PurchasingResultDescription;
};

/// The stock message for a purchase that failed. The shop and the golden ticket show a cancellation themselves, with
/// PurchaseFailedPopupController.
class PaymentsResultPopupsController : public KeepsPayload<Controller<PaymentsResultPopupsData>> {
 public:
  PaymentsResultPopupsController(Factory<Common::GenericPopupController> popup,
                                 Factory<Common::NativePopupController> alert, Optional<Common::SaveTroubles> troubles)
      : _popup(std::move(popup)), _alert(std::move(alert)), _troubles(std::move(troubles)) {}

 private:
  Task<> Running(CancellationToken token) override;

  Factory<Common::GenericPopupController> _popup;
  Factory<Common::NativePopupController> _alert;
  Optional<Common::SaveTroubles> _troubles;
};

/// Takes the popup's parent, and runs until the popup's button is pressed.
class PurchaseFailedPopupController : public Controller<Engine::Link<Engine::Node>>, public Common::OpensViews {
 public:
  static constexpr auto FailedPopupKey = "AfterPurchaseFailedPopup";
  explicit PurchaseFailedPopupController(Factory<Common::BackgroundAtCustomPlaceController> background)
      : _backgroundFactory(std::move(background)) {}

 private:
  Task<> OnInitialize(Engine::Link<Engine::Node> parent, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> Stopping(bool isForced) override;

  Factory<Common::BackgroundAtCustomPlaceController> _backgroundFactory;
  Ref<Common::BackgroundAtCustomPlaceController> _background;
  Engine::Link<PurchaseFailedPopupView> _view;
};

/// For a sale that shows a cancellation itself.
struct FailedSaleNeeds {
  Ref<Common::IOverlayCanvas> Overlay;
  Factory<PaymentsResultPopupsController> Message;
  Factory<PurchaseFailedPopupController> Popup;
  /// The popup says that nothing was charged, so a payment that may have been made gets the stock message.
  Task<> Tell(ControllerBase& sale, const PurchasingResultDescription& result, CancellationToken token) const;
};

struct PurchaseSuccessPopupPayload {
  Ref<Common::ShopProduct> ShopProduct;
  Engine::Link<Engine::Node> Parent;
  std::string ButtonText;
};

/// Shows what a product holds, and answers with the view, on which the caller waits for the player. Stopping hides it.
class PurchaseSuccessPopupController
    : public ControllerWithResult<PurchaseSuccessPopupPayload, Engine::Link<PurchaseSuccessPopupView>>,
      public Common::OpensViews {
 public:
  static constexpr auto SuccessPopupKey = "AfterPurchaseSuccessPopup";
  explicit PurchaseSuccessPopupController(Ref<Common::IRewardFormatConverterFacade> formats)
      : _formats(std::move(formats)) {}

 private:
  Task<> OnInitialize(PurchaseSuccessPopupPayload payload, CancellationToken token) override;
  Task<Engine::Link<PurchaseSuccessPopupView>> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override { return isForced || !_view ? Task<>() : _view->Hide(); }

  Ref<Common::IRewardFormatConverterFacade> _formats;
  Ref<ShopProduct> _product;
  Engine::Link<PurchaseSuccessPopupView> _view;
};

}  // namespace Features::Payments
