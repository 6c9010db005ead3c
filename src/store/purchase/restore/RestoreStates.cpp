/*
 * Takes the player through restored purchases, one product at a time. RestorePurchasesState takes
 * a product from the first queue that has one and opens PurchaseRestoredStateImplementation with
 * it. That state grants the product, shows a popup and goes back. The grant comes first, so a
 * popup that fails with an Error takes nothing away from the player.
 */
#include "store/purchase/restore/RestoreStates.h"

#include "base/Log.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

Task<StackInstruction> RestorePurchasesState::RunningForResult(CancellationToken) {
  for (auto& queue : _queues) {
    if (!queue->HasRestoredProductInQueue()) continue;
    // Dequeuing is what ends the loop between the two states: with queues of one and two products,
    // three runs open a popup and the fourth goes back.
    co_return GoTo(_restored).IgnoreInHistory().WithPayload({_overlay->Transform(), queue->DequeueRestoredProduct()});
  }
  co_return GoBack();
}

Task<StackInstruction> PurchaseRestoredStateImplementation::RunningForResult(CancellationToken token) {
  if (!Payload().Product) Logger().Error("Restoring product is null.");
  // A refusal by the handler ends the state without a popup.
  if (!_use.Consumer->ConsumeShopProduct(Payload().Product, true)) co_return GoBack();
  try {
    co_await ShowAndCollect(token);
  } catch (const Error&) {
    Logger().Error("Error popup creation with rewards", std::current_exception());
    // Without a popup there is no place for the animation to start from, so both places stay
    // empty.
    _use.Consumer->AnimatePurchase({}, {}, Payload().Product);
  }
  co_return GoBack();
}

Task<> PurchaseRestoredStateImplementation::ShowAndCollect(CancellationToken token) {
  auto& parent = Payload().ParentTransform;
  // With no rewards to draw, a plain message is enough, and the method ends before a background is
  // made.
  if (GetRewardsForView(*Payload().Product).empty()) {
    using namespace Common::Localization::DynamicStore;
    Common::GenericPopupRequest message(parent, Common::GetTranslation(DynamicStore_AfterPurchasePopup_Title),
                                        Common::GetTranslation(DynamicStore_AfterPurchasePopup_Text),
                                        {Common::PopupButtonConfiguration::GoldOk()}, Common::PopupClosing::Backdrop);
    co_return co_await Children().RunToDispose(_use.Message, message, {.Token = token});
  }
  auto buttonText = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Collect);
  auto background = Children().Create(_use.Background);
  co_await background->Initialize(parent, token);
  // Runs beside the popup; awaiting it here would hold the popup back until the background ended.
  background->Execute(token).Forget();
  auto view = co_await Children().RunForQuickResult(_use.Popup, {Payload().Product, parent, buttonText}, token);
  _use.InApps->Reached(Offers::InAppMoment::AfterPurchase);
  co_await view->WaitForCollectButtonPressed(token);
  co_await view->TakeRewards(token);
  _use.Consumer->AnimatePurchase(parent, view->CreditsSource(), Payload().Product);
}

}  // namespace Features::Payments
