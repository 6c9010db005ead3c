/*
 * Shows how a purchase has ended, through controllers that the selling screen runs as its
 * children. Failures pass through FailedSaleNeeds::Tell, which picks the stock message or the "not
 * purchased" popup, or go straight to PaymentsResultPopupsController, which picks a text by the
 * error. PurchaseSuccessPopupController only shows the goods and hands its view back; collecting
 * them is up to the caller.
 */
#include "store/purchase/api/PurchasePopups.h"

#include "base/Log.h"
#include "base/WhenAll.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

static bool HasStockCancelledPopup(ShopProductsGroupType group) {
  using enum ShopProductsGroupType;
  // DYNAMIC_SHOP and MONETIZATION_AREA are left out: a cancellation there shows nothing here and
  // is logged as an error, because the caller has to handle it.
  constexpr ShopProductsGroupType kGroups[] = {UNDEFINED,   ONLINE_OFFER, REGULAR_SHOP, PROMO_SHOP,
                                               LUCKY_WHEEL, PIGGY,        DICE_QUEST};
  return std::ranges::count(kGroups, group) > 0;
}

Task<> PaymentsResultPopupsController::Running(CancellationToken token) {
  using namespace Common::Localization::DynamicStore;
  using Request = Common::GenericPopupRequest;
  auto show = [&](auto make, Common::LocalizationTerm title, Common::LocalizationTerm text) {
    return Children().RunToDispose(
        _popup, make(Payload().TargetTransform, Common::GetTranslation(title), Common::GetTranslation(text)),
        {.Token = token});
  };
  auto& result = Payload().PurchasingResultDescription;
  // A cancellation gives no reminder of save troubles; every other result does, even one that
  // shows no popup below.
  if (_troubles && result.PurchasingErrorResult != PurchasingErrorResult::PurchaseWasCancelled) _troubles->Remind();
  switch (result.PurchasingErrorResult) {
    case PurchasingErrorResult::StoreIsNotPurchasable:
      return Children().RunToDispose(_alert, Common::NativeAlertConfig::ProductIsNotPurchasable(), {.Token = token});
    case PurchasingErrorResult::PurchaseWasCancelled:
      // A cancellation without a product can't be assigned to a group, so it gets the stock popup.
      if (!result.ShopProduct || HasStockCancelledPopup(result.ShopProduct->GroupType)) {
        return show(Request::PaymentsPurchaseCancelled, Payments_PurchaseCancelled_Title,
                    Payments_PurchaseCancelled_Body);
      }
      Logger().Error("Invalid argument for cancelled popup, must be handled in caller (store/monetization area)");
      return {};
    case PurchasingErrorResult::PurchaseWasFailedButUserWasNotCharged:
      return show(Request::PaymentsPurchaseFailedButNotCharged, Payments_PurchaseFailedNotCharged_Title,
                  Payments_PurchaseFailedNotCharged_Body);
    case PurchasingErrorResult::PurchaseWasFailedContactSupport:
      return show(Request::PaymentsPurchaseFailedContactSupport, Payments_PurchaseFailedContactSupport_Title,
                  Payments_PurchaseFailedContactSupport_Body);
    case PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed:
      return show(Request::PaymentsPurchaseFailedRecoveryWillProceed, Payments_PurchaseFailedRecovery_Title,
                  Payments_PurchaseFailedRecovery_Body);
    // Undefined and ProductHasChanged end here at once, with nothing shown.
    default: return {};
  }
}

Task<> PurchaseFailedPopupController::OnInitialize(Engine::Link<Engine::Node> parent, CancellationToken token) {
  _background = Children().Create(_backgroundFactory);
  co_await _background->Initialize(parent, token);
  _view = co_await OpenView<PurchaseFailedPopupView>(FailedPopupKey, parent, token);
  // Kept inactive until Show, so that the popup isn't seen before its animation starts.
  _view->Owner().SetActive(false);
}

Task<> PurchaseFailedPopupController::Running(CancellationToken token) {
  // Background and popup appear together, and a press is awaited only when both are done.
  co_await WhenAll(TaskList(_background->Execute(token), _view->Show(token)));
  co_await _view->ButtonPressed(token);
}

Task<> PurchaseFailedPopupController::Stopping(bool isForced) {
  // A forced stop skips the fade. The view is also unset when the stop comes before OnInitialize
  // has opened it.
  return WhenAll(TaskList(Controller::Stopping(isForced), isForced || !_view ? Task<>() : _view->Hide()));
}

Task<> FailedSaleNeeds::Tell(ControllerBase& sale, const PurchasingResultDescription& result,
                             CancellationToken token) const {
  auto parent = Overlay->Transform();
  // For example, StoreIsNotPurchasable may hide an earlier payment and gets the message, while
  // PurchaseWasCancelled and PurchaseWasFailedButUserWasNotCharged get the popup.
  if (result.MayBeCharged()) return sale.Children().RunToDispose(Message, {parent, result}, {.Token = token});
  return sale.Children().RunToDispose(Popup, parent, {.Token = token});
}

Task<> PurchaseSuccessPopupController::OnInitialize(PurchaseSuccessPopupPayload payload, CancellationToken token) {
  // Kept because RunningForResult needs the product after the payload is gone.
  _product = payload.ShopProduct;
  _view = co_await OpenView<PurchaseSuccessPopupView>(SuccessPopupKey, payload.Parent, token);
  _view->Initialize(payload.ButtonText, _formats);
}

Task<Engine::Link<PurchaseSuccessPopupView>> PurchaseSuccessPopupController::RunningForResult(CancellationToken token) {
  co_await _view->Show(GetRewardsForView(*_product), token);
  // Answers as soon as the goods are shown, not when they are collected. The view belongs to this
  // controller, so the caller should use it before stopping the controller.
  co_return _view;
}

}  // namespace Features::Payments
