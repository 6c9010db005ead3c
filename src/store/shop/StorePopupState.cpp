/*
 * Runs one visit to the shop. Open loads the page and the area, builds the view and shows it; a
 * click then leads through ProcessPurchase, which pays, consumes, thanks and leaves. This work
 * shares one cancellation source, _run, and ends the visit through Leave, which cancels the source
 * and completes the state. The flags steer the player meanwhile: _isOpen lets clicks in,
 * _isPurchasing and _isPaying hold back ways out, and _popup receives the back key.
 */
#include "store/shop/StorePopupState.h"

#include "base/Log.h"
#include "base/RaisedFlag.h"
#include "base/WhenAll.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/records/PlayerData.h"
#include "framework/controllers/RunController.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/purchase/api/ShopProductExtensions.h"
#include "store/shop/StoreRootState.h"
#include "store/shop/StoreTerms.h"

namespace Features::Store {

using Common::NativeAlertConfig;
using Payments::PurchasingErrorResult;
using Payments::PurchasingResultDescription;
using Payments::ShopProductsReceivedResult;

// ---- the state

Task<StackInstruction> StorePopupState::RunningForResult(CancellationToken token) {
  // The source is linked to the controller's token, so that a stop from outside ends the work too.
  // Open runs beside the base's task, and its result comes later through Leave.
  _run = CancellationSource::Linked({GetCancellationToken(token)});
  Guarded(Open(_run.Token())).Forget();
  return State::RunningForResult(std::move(token));
}

// Nobody awaits Open, so its failures have to end here. A cancellation is silent, and an error
// after it is only a warning, since the visit is over already. Any other error is reported to the
// parents and closes the shop.
Task<> StorePopupState::Guarded(Task<> work) {
  try {
    co_await std::move(work);
  } catch (const OperationCanceled&) {
  } catch (...) {
    if (_run.IsCancelled()) co_return Logger().Warning("The shop ended", std::current_exception());
    Logger().Error("The shop failed", std::current_exception());
    BubbleEvent(ControllerFailedEvent(*this));
    Leave(GoBack());
  }
}

void StorePopupState::Leave(StackInstruction answer) {
  // Cancelling and completing can make others let go of this state, so a reference is held until
  // both are done. The work is cancelled first, so it finds its token cancelled once the state has
  // its answer.
  auto keep = Self(this);
  _run.Cancel();
  Complete(std::move(answer));
}

// An open popup takes the key for itself. Otherwise only the payment blocks it: during the thanks
// the key still leaves, while the close button stays idle for the whole purchase.
void StorePopupState::OnBackKeyPressed() {
  if (_popup) return _popup->Cancel();
  if (!_isPaying) Leave(GoBack());
}

// Moving on to another state needs a connection; without one the player gets the alert and stays
// in the shop.
void StorePopupState::OnLeaveRequested(const StackInstruction& next) {
  if (_isPurchasing) return;
  _use.Online->IsOnline() ? Leave(next) : ShowAlert(NativeAlertConfig::NoInternet(), _run.Token()).Forget();
}

// A visit ends either with the flight of the bought goods or with an exit event, not with both.
// The exit event needs a popup that was really shown, as the view gives the range of products
// seen. A forced stop skips the hiding animation.
Task<> StorePopupState::OnStop(bool isForced) {
  if (_purchasedProduct) {
    _use.Consumer->AnimatePurchase(Payload().TargetTransform, _creditsParticleSource, _purchasedProduct);
  } else if (_isShown && _view) {
    _use.Analytics->LogStoreExit(GetMaxShownIndexes());
  }
  return _view && !isForced ? _view->HideWithAnimation() : Task<>();
}

StoreAnalytics::Seen StorePopupState::GetMaxShownIndexes() const {
  return _layout.ProductsIn(_view->Strip().MostLeftColumnShown(), _view->Strip().MostRightColumnShown());
}

// ---- opening

Task<> StorePopupState::Open(CancellationToken token) {
  auto loader = Children().Create(_use.Loader);
  co_await loader->Initialize(Common::LoaderType::LoadingShop(), token);
  token.ThrowIfCancelled();  // the loader appears to its end, also for a player who has left
  _use.OutOfCredits->TrySendEvent();
  co_await LoadProductsAndMonetizationArea(token);
  bool hasProducts = _page.Result == ShopProductsReceivedResult::Ok;
  if (hasProducts) {
    // The skins must be there before CreateView, which asks whether the area has one. An inactive
    // area passes an empty id.
    co_await _use.Skins->Load(_page.ShopProducts, _area && _area->IsActive() ? _area->Config.AssetId : "", token);
    co_await CreateView(token);
    token.ThrowIfCancelled();
  }
  // Not awaited, so the loader finishes while the popup or the alert is already coming up.
  loader->Execute(token).Forget();
  co_await (hasProducts ? ShowPopup(token) : ShowLoadError(token));
}

Task<> StorePopupState::LoadProductsAndMonetizationArea(CancellationToken token) {
  // The page is requested before the wait for the area and awaited after it, so neither request
  // has to wait for the other's answer.
  auto page = _use.Catalogue->GetShopProducts(Common::ShopProductsGroupType::DYNAMIC_SHOP, token);
  _area = co_await Children().RunToDisposeForResult(_use.AreaLoader, {}, {.Token = token});
  _page = co_await std::move(page);
  token.ThrowIfCancelled();
  if (_page.Result != ShopProductsReceivedResult::Ok || _page.ShopProducts.empty()) {
    Logger().Warning("Store: Can't receive products from payment service " + ToText(_page.Result));
    co_return;
  }
  // Starts the clock of the visit, so the time in the store includes loading the skins and
  // building the view.
  _use.Analytics->LogStoreImpression(_page, _area, Payload().PurchaseSourceType);
  Logger().Information("Store: Successfully loaded products. Dynamic Shop: " +
                       std::to_string(_page.ShopProducts.size()));
}

// An undefined result is only logged and closes the shop without an alert. A shop error blames the
// store, and other results blame the connection.
Task<> StorePopupState::ShowLoadError(CancellationToken token) {
  if (_page.Result == ShopProductsReceivedResult::Undefined) {
    Logger().Warning("Store: Unexpected shop product error handling: " + ToText(_page.Result));
  } else {
    bool isStoreAtFault = _page.Result == ShopProductsReceivedResult::ShopError;
    co_await ShowAlert(isStoreAtFault ? NativeAlertConfig::StoreIsNotAvailable() : NativeAlertConfig::NoInternet(),
                       token);
  }
  Leave(GoBack());
}

Task<> StorePopupState::CreateView(CancellationToken token) {
  auto pack = co_await Assets().LoadAsync<StoreProductView>(StoreCreditsKey, token);
  auto bundle = co_await Assets().LoadAsync<StoreProductView>(StoreBundleKey, token);
  std::optional<MonetizationAreaViewData> area;
  // Without its skin the area is left out even when it is active, and the layout below then keeps
  // no room for it.
  if (_area && _area->IsActive() && _use.Skins->HasAreaSkin()) {
    area = {_area->Product};
    // Only a counted number of offers gets a text; -1 stands for no limit and shows none.
    if (auto left = _area->AvailableOffersCount; left > 0) {
      area->OffersCount = co_await Common::GetTranslation(Common::Localization::DynamicStore::Area_OffersLeft, {left});
    }
  }
  _view = co_await OpenView<StorePopupView>(StorePopupKey, Payload().TargetTransform, token);
  _layout = StoreLayout(_page.ShopProducts, area ? kMonetizationOffset : 0);
  _view->SetBalance(Common::ScientificNotation::SetScientificNotationString(_use.Wallet->Get()->Credits));
  // The function refers to the two local prefabs, so it must not be called after this method has
  // ended.
  _view->CreateLayout(_layout, area, [&](bool isBundle, Engine::Node& parent) -> StoreProductView& {
    return (isBundle ? bundle : pack).MakeUnder(parent);
  });
  _use.Skins->PutOn(*_view, _layout);
}

Task<> StorePopupState::ShowPopup(CancellationToken token) {
  // From here on, leaving without a purchase sends the exit event.
  _isShown = true;
  Listen(_view->CloseClicked, [this] {
    if (!_isPurchasing) Leave(GoBack());
  });
  Listen(_view->ProductClicked, &StorePopupState::OnProductClicked);
  Listen(_viewModel->LeaveRequested, &StorePopupState::OnLeaveRequested);
  // The shared view model is filled before the parts start, because they receive it and may look
  // for their parents at once.
  _viewModel->ShelfParent = _view->StoreCouponsShelfParent();
  for (auto& product : _view->ProductViews()) _viewModel->IconParents.push_back(product->IconParent());
  for (auto& part : _use.Parts) Children().Run(part, _viewModel, {.Token = token}).Forget();

  co_await _view->AnimateShowing(_layout.ColumnOfOption(_page.AdditionalData.OpenStoreOptionId), token);
  _viewModel->OpenStoreAnimationFinished.SafeInvoke();
  // Read only after the opening animation, so a part still has until then to ask for the update.
  if (_viewModel->IsProductUpdateAnimationRequired) co_await _view->AnimateProducts("ProductUpdate", token);
  // Clicks before this point are dropped, so no purchase can start during the opening animations.
  _isOpen = true;
}

// ---- buying

Task<> StorePopupState::OnProductClicked(int index) {
  if (!_isOpen || _isPurchasing) co_return;
  // Raised right after the check with no wait between them, so a second click can't slip in. It
  // covers the popups and the thanks as well as the payment.
  RaisedFlag purchasing(_isPurchasing);
  co_await Guarded(ProcessPurchase(index, _run.Token()));
}

Task<> StorePopupState::ProcessPurchase(int index, CancellationToken token) {
  if (!_use.Online->IsOnline()) co_return co_await ShowAlert(NativeAlertConfig::NoInternet(), token);
  // A copy of the reference, not an alias: it still names the product that was clicked after
  // ChangeProduct has replaced the one on the shelf.
  auto product = ProductAt(index);
  auto result = co_await Pay(product, token);
  token.ThrowIfCancelled();
  Logger().Information("Store: Purchasing product: " + std::to_string(product->PaymentPageOptionId) +
                       " Purchase result: " + ToText(result.Result));
  if (result.Result == Payments::PurchasingResult::Undefined) {
    co_return co_await ShowAlert(NativeAlertConfig::NoInternet(), token);
  }
  // Has to come before the general failure below. The shelf takes the new product where the answer
  // brings one, and the shop stays open for another try.
  if (result.PurchasingErrorResult == PurchasingErrorResult::ProductHasChanged) {
    using namespace Common::Localization::DynamicStore;
    if (result.ShopProduct) ChangeProduct(index, result.ShopProduct);
    co_return co_await ShowAlert(NativeAlertConfig::Notice(ProductChanged_Title, ProductChanged_Text), token);
  }
  if (result.Result != Payments::PurchasingResult::Rewarded) co_return co_await FailedPopup(result, token);

  _viewModel->PurchaseFinished.SafeInvoke();
  // A page of another group may stand in the area; the purchase has granted its product already.
  if (result.ShouldBeConsumed && !_use.Consumer->ConsumeShopProduct(result.ShopProduct, false)) {
    // The payment went through but the goods weren't handed over, so the result is rewritten as a
    // failure whose reason says that recovery follows.
    Logger().Error("Store: The purchase of " + product->ProductName + " could not be consumed");
    co_return co_await FailedPopup(
        result.Failed(PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed, product), token);
  }
  // Set only after the goods are consumed. OnStop reads it, so a player who leaves during the
  // thanks still gets the purchase animation and no exit event.
  _purchasedProduct = result.ShopProduct;
  _creditsParticleSource = _view->ViewOf(index).CreditsSource();
  _use.Analytics->LogStorePurchaseConsumed(result, index, GetMaxShownIndexes());
  BubbleEvent(CloseStoreEvent());
  // The thanks name what was granted, whatever the shelf has promised.
  if (!Payments::IsSameBargain(*product, *_purchasedProduct)) ChangeProduct(index, _purchasedProduct);
  co_await Celebrate(index, token);
  Leave(GoBack());
}

Task<PurchasingResultDescription> StorePopupState::Pay(Ref<ShopProduct> product, CancellationToken token) {
  // Narrower than _isPurchasing: it covers the payment alone, which is the time when the back key
  // must do nothing.
  RaisedFlag paying(_isPaying);
  Payments::PurchaseWithLoaderRequest request{.Purchase = {product, {Payload().PurchaseSourceType}},
                                              .LooksFirst = true};
  co_return co_await Children().RunToDisposeForResult(_use.Purchase, request, {.Token = token});
}

// Returns a reference so that ChangeProduct can replace the product in place. Index -1 means the
// area, which must then be loaded; other indexes outside the list throw.
Ref<ShopProduct>& StorePopupState::ProductAt(int index) {
  return index == kMonetizationAreaProductIndex ? _area->Product : _layout.Products.at(size_t(index)).Product;
}

// Only the product changes. Its column, its kind and its price index stay as the layout made them,
// so a pack with picture 2 keeps it after a change of price.
void StorePopupState::ChangeProduct(int index, const Ref<ShopProduct>& product) {
  ProductAt(index) = product;
  if (index == kMonetizationAreaProductIndex) return _view->Area().ShowProduct(*product);
  _view->ProductViews().at(size_t(index))->SetViewData(StoreProductViewData(_layout.Products[size_t(index)]));
}

Task<> StorePopupState::Celebrate(int index, CancellationToken token) {
  if (_viewModel->IsAfterPurchaseAnimationRequired) co_await _view->AnimateProducts("AfterPurchase", token);
  co_await _view->AnimateSuccess(index, token);
  token.ThrowIfCancelled();
  // The area is ruled out first, because its index of -1 must not reach the list.
  bool isSmallPack = index != kMonetizationAreaProductIndex && !_layout.Products[size_t(index)].IsBundle;
  co_await Children().Run(_use.SuccessPopup, {Payload().TargetTransform, _view->ViewOf(index), isSmallPack},
                          {.Token = token});
}

// The first two cases leave the shop visible. For other errors the view hides while the popup
// opens, and it is shown again only after the hiding has ended, so the two animations don't
// overlap.
Task<> StorePopupState::FailedPopup(PurchasingResultDescription result, CancellationToken token) {
  auto& parent = Payload().TargetTransform;
  if (result.PurchasingErrorResult == PurchasingErrorResult::StoreIsNotPurchasable) {
    co_await ShowAlert(NativeAlertConfig::ProductIsNotPurchasable(), token);
  } else if (result.PurchasingErrorResult == PurchasingErrorResult::PurchaseWasCancelled) {
    co_await RunPopup(
        [&](auto shown) { return Children().RunToDispose(_use.CancelledPopup, parent, {.Token = shown}); }, token);
  } else {
    auto hidden = _view->HideWithAnimation();
    co_await RunPopup(
        [&](auto shown) { return Children().RunToDispose(_use.ErrorPopup, {parent, result}, {.Token = shown}); },
        token);
    co_await std::move(hidden);
    co_await _view->ShowWithAnimation(token);
  }
}

// Gives the popup a cancellation of its own under the visit's. The back key then closes just the
// popup and the caller goes on, while the end of the visit closes it as well.
Task<> StorePopupState::RunPopup(std::function<Task<>(CancellationToken)> popup, CancellationToken token) {
  _popup = CancellationSource::Linked({token});
  try {
    co_await popup(_popup->Token());
  } catch (const OperationCanceled&) {  // by the back key, or the token says so below
  }
  _popup.reset();
  // Tells the two cancellations apart: after the back key this passes, after the end of the visit
  // it throws and stops the caller. The popup's source is cleared before, so it is gone in both
  // cases.
  token.ThrowIfCancelled();
}

Task<> StorePopupState::ShowAlert(NativeAlertConfig alert, CancellationToken token) {
  return Children().RunToDispose(_use.Alert, std::move(alert), {.Token = std::move(token)});
}

}  // namespace Features::Store
