/*
 * Sells the golden ticket in a window that is opened behind a loader. OnOpen loads the skin and
 * the product, and a tap on the button runs the purchase behind a second loader. The trail data is
 * asked again after each of these waits, because the right to buy may have changed meanwhile. Its
 * answer, not the payment result, decides where the player goes; the result kept in _purchase
 * serves to explain a failure.
 */
#include "events/pass/popup/MissionsPopupGoldenTicketPurchaseStateImplementation.h"

#include "common/localization/Localization.h"
#include "events/pass/FarmerPassAssets.h"
#include "events/pass/popup/GoldenTicketStates.h"
#include "framework/controllers/RunController.h"
#include "presentation/localization/Terms.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Missions {

using namespace Common;

// The step to run is given as a member function, so that loading and purchasing share the same
// loader, cleanup and checks of the token.
Task<> MissionsPopupGoldenTicketPurchaseStateImplementation::BehindLoader(
    Localization::Term text, Task<> (MissionsPopupGoldenTicketPurchaseStateImplementation::*work)(CancellationToken),
    CancellationToken token) {
  auto words = co_await GetTranslation(text);
  token.ThrowIfCancelled();
  struct Shown {
    Ref<ControllerBase> Loader;
    // A destructor cannot await, so the stop is started and left to finish on its own.
    ~Shown() { TryStop(Loader).Forget(); }
  };
  auto loader = co_await Children().Run(_use.Loader, {_use.Overlay->Transform(), words}, {.Token = token});
  // Held before the token is checked: a cancellation that arrives while the loader starts still
  // takes it down.
  Shown shown{loader};
  token.ThrowIfCancelled();
  co_await (this->*work)(token);
  token.ThrowIfCancelled();
}

// ---- opening

Task<> MissionsPopupGoldenTicketPurchaseStateImplementation::OnOpen(CancellationToken token) {
  if (!_use.Trail->CanPurchaseGoldenTicket()) co_return GoToPreviousState();
  _use.Analytics->SendImpressionEvent(ImpressionNames::PurchasePopupOpened);
  co_await BehindLoader(Localization::CommonTerms::Loader_Loading,
                        &MissionsPopupGoldenTicketPurchaseStateImplementation::LoadAndSetupPopup, token);
  // A missing window means that the skin did not load. The ticket may also have arrived during the
  // wait, and then there is nothing left to sell.
  if (!HasWindow() || !_use.Trail->CanPurchaseGoldenTicket()) co_return GoToPreviousState();
  OnTap(View().PurchaseClicked, &MissionsPopupGoldenTicketPurchaseStateImplementation::OnPurchaseClicked);
}

Task<> MissionsPopupGoldenTicketPurchaseStateImplementation::LoadAndSetupPopup(CancellationToken token) {
  // The task is made before the wait for the skin, and its result is taken up once the skin is
  // there.
  auto product = LoadProduct(token);
  auto skin = co_await _use.Downloads->LoadFeatureInTime<DynamicPurchasePopupAssets>(
      DynamicPurchasePopupAssets::kFeatureName, token);
  token.ThrowIfCancelled();
  // Leaves without opening a window, which is how OnOpen learns of it.
  if (!skin.Feature)
    co_return Logger().Warning("Missions feature assets not loaded! Dynamic view is not applied.", skin.Exception);
  _skin = skin.Feature;
  _goldenTicketShopProduct = co_await std::move(product);

  co_await OpenWindow("DynamicPurchasePopup",
                      IsInPopup() ? _use.Popup->Transform() : Engine::Link(_use.Screen->BackgroundCanvasTransform()),
                      token);
  auto milestones = _use.Trail->GetRegularMilestones();
  View().SetRewardsCountText(GetPurchaseGemsCount(milestones), GetPurchaseCreditsCount(milestones),
                             GetPurchaseBoostersCount(milestones));
  if (_goldenTicketShopProduct) View().EnablePurchaseButton(Payments::GetPriceText(*_goldenTicketShopProduct));
  _use.Skins->ApplyDynamicView(skin.Feature->PurchasePopupConfig.get(), View().DynamicView());
}

Task<Ref<ShopProduct>> MissionsPopupGoldenTicketPurchaseStateImplementation::LoadProduct(CancellationToken token) {
  auto page = co_await _use.Payments->GetShopProducts(ShopProductsGroupType::GOLDEN_TICKET, token);
  token.ThrowIfCancelled();
  if (page.Result != Payments::ShopProductsReceivedResult::Ok) {
    // Null stands for a failed request as well as for an empty page; the window treats both alike
    // and leaves its button disabled.
    Logger().Error("GoldenTicket: Can't receive product from payment service");
    co_return nullptr;
  }
  Logger().Information("GoldenTicket: Successfully loaded product");
  co_return page.ShopProducts.empty() ? nullptr : page.ShopProducts.front();
}

// ---- buying

Task<> MissionsPopupGoldenTicketPurchaseStateImplementation::OnPurchaseClicked() {
  auto token = GetCancellationToken();
  _use.Analytics->SendImpressionClickEvent(ImpressionNames::PurchaseGoldenTicketClick);
  // A payment that was undecided may have brought the ticket since the popup has opened.
  if (_use.Trail->CanPurchaseGoldenTicket()) {
    co_await BehindLoader(Localization::CommonTerms::Loader_Purchasing,
                          &MissionsPopupGoldenTicketPurchaseStateImplementation::Purchase, token);
  }

  // True after a purchase just now and also when an earlier payment has delivered the ticket, so
  // both lead to the activation.
  if (_use.Trail->NeedToActivateGoldenTrail()) {
    // Inside the popup the activation goes on top of it. From elsewhere the popup is opened first,
    // and its AfterPurchase request makes it start with the same activation.
    Complete(IsInPopup() ? GoTo(_use.Activation).Forward().WithoutPayload()
                         : GoTo(_use.MissionsPopup).WithPayload(MissionsPopupRequestSource::AfterPurchase));
  } else if (_use.Trail->CanPurchaseGoldenTicket()) {
    // The ticket can still be bought, so the purchase did not succeed. The window stays open after
    // the message, and the player can try again.
    co_await _use.Failure.Tell(*this, _purchase, token);
  } else {
    // The ticket can neither be bought nor activated any more, so the window has no use.
    GoToPreviousState();
  }
}

Task<> MissionsPopupGoldenTicketPurchaseStateImplementation::Purchase(CancellationToken token) {
  try {
    _purchase = co_await _use.Payments->PurchaseShopProduct({_goldenTicketShopProduct}, token);
    // Any other result grants nothing and stays in _purchase for the failure message.
    if (_purchase.Result != Payments::PurchasingResult::Rewarded) co_return;
    // The product that the payment reports goes first; the one loaded at opening fills in when it
    // reports none.
    auto product = _purchase.ShopProduct ? _purchase.ShopProduct : _goldenTicketShopProduct;
    _use.TrailUpdater->PurchaseGoldenTicket(int(product->GoldenTicket), _purchase.ZebPaymentsTransactionTicket);
    // Requested right after the ticket is granted, so that the grant does not wait for some later
    // save.
    _use.Saves->RequestSave();
  } catch (const Error&) {
    Logger().Error("The purchase of the golden ticket failed", std::current_exception());
    // The exception ends here and becomes a result, so OnPurchaseClicked carries on and can tell
    // the player what happened.
    _purchase.PurchasingErrorResult = Payments::PurchasingErrorResult::PurchaseWasFailedContactSupport;
  }
}

}  // namespace Features::Missions
