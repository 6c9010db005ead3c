#include "store/offers/personal/states/ShowPersonalOfferPopupState.h"

#include "common/finance/RewardConversion.h"
#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/purchases/ShopProducts.h"
#include "framework/controllers/RunController.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "store/offers/OffersTerms.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Offers {

namespace OfferTerms = Common::Localization::PersonalOffers;

PersonalOfferButtonViewType GetPersonalOfferButtonViewType(const ActivePersonalOfferInfo& offer, int option) {
  using enum PersonalOfferButtonViewType;
  int onSale = offer.ActiveOptionId() - 1;
  if (!offer.IsRolling() || option == onSale) return Default;
  return option < onSale ? Rewarded : Unavailable;
}

Task<std::string> GetFormattedRewardCount(Common::SkuId sku, std::int64_t amount) {
  using enum Common::SkuId;
  constexpr std::int64_t kHour = 3'600'000;
  if (amount < (sku == TurboHarvest ? kHour : 1)) co_return "";
  if (sku == TurboHarvest) co_return co_await Common::GetTurboHarvestTranslation(amount);
  bool isCurrency = sku == Credits || sku == VipPoints || sku == Gems || sku == BenefitPoints || sku == DecoCurrency;
  co_return isCurrency ? Common::ScientificNotation::SetScientificNotationString(amount) : "x" + std::to_string(amount);
}

// ---- the popup

Task<> ShowPersonalOfferPopupState::OnOpen(CancellationToken token) {
  _assets = co_await _use.Downloads->LoadAssetsFromCache<PersonalOfferAssets>(
      PersonalOfferAssets::GetAssetName(Offer().OfferInfo.TemplateId), token);
  token.ThrowIfCancelled();
  if (!_assets) co_return Complete(Exit());

  co_await OpenWindow(PersonalOfferPopupKey, _use.Overlay->Transform(), token);
  View().Owner().SetSiblingIndex(0);  // below the loaders and the popups of a purchase
  _use.Skins->ApplyDynamicView(_assets->PopupConfig.get(), View().DynamicView());
  Logger().Information("Current ActiveOptionId => " + std::to_string(Offer().ActiveOptionId()));
  for (int option = 0; option < std::ssize(Offer().ShopProducts); ++option) co_await AddLayout(option, token);
  View().SetTimerText(Offer().SecondsLeft());
  if (!IsOfferActive()) co_return Complete(Exit());

  Listen(_use.Observer->OfferUpdated, [this](OfferRef updated) {
    if (updated->Id() == Offer().Id()) View().SetTimerText(updated->SecondsLeft());
  });
  Listen(_use.Observer->OfferRemoved, [this](OfferRef removed) {
    if (removed->Id() == Offer().Id()) OnBackKeyPressed();
  });
}

Task<> ShowPersonalOfferPopupState::AddLayout(int option, CancellationToken token) {
  auto product = Offer().ShopProducts[size_t(option)];
  auto price = Payments::GetPriceText(*product);
  if (Common::IsFree(*product))
    price = co_await Common::GetTranslation(OfferTerms::PersonalOfferLayout_FreePurchaseButtonText);
  auto layoutTemplate = co_await Assets().LoadAsync<PersonalOfferLayoutView>(PersonalOfferLayoutKey, token);
  auto itemTemplate = co_await Assets().LoadAsync<PersonalOfferDynamicRewardItemView>(DynamicRewardItemKey, token);
  std::vector<std::pair<Common::SkuGraphicId, std::string>> items;
  for (auto [sku, amount] : Common::GetRewardsDictionary(*product)) {
    auto count = co_await GetFormattedRewardCount(sku, amount);
    auto graphic = Common::ToItemViewSKU(sku);
    if (graphic != Common::SkuGraphicId::Undefined && !count.empty()) items.emplace_back(graphic, count);
  }
  token.ThrowIfCancelled();

  auto& layout = layoutTemplate.MakeUnder(View().LayoutsContainer());
  for (auto& [graphic, count] : items) itemTemplate.MakeUnder(layout.RewardsRoot()).InitSwitchedOff(graphic, count);
  _use.Skins->ApplyDynamicView(&_assets->LayoutsConfig->List.at(size_t(option)), layout.DynamicView());
  layout.InitView(product, GetPersonalOfferButtonViewType(Offer(), option), View().ButtonsContainer(), price);
  OnTap(layout.OnBuy, &ShowPersonalOfferPopupState::TryBuyProduct);
}

Task<> ShowPersonalOfferPopupState::OnShow(CancellationToken) {
  _use.Analytics->PersonalOfferPopupOpen(Offer().OfferInfo);
  return View().Show();
}

bool ShowPersonalOfferPopupState::IsOfferActive() const {
  auto active = _use.Observer->ActiveOffer();
  return active && active->Id() == Offer().Id();
}

// ---- a purchase

Task<> ShowPersonalOfferPopupState::TryBuyProduct(Ref<Common::ShopProduct> product) {
  auto token = GetCancellationToken();
  auto purchase = co_await ProcessPurchase(product, token);
  if (!IsSuccessfulPayment(purchase.Result)) {
    token.ThrowIfCancelled();
    co_await ShowWhyNotBought(purchase, token);
    if (!IsOfferActive()) co_await OnClose();
    co_return;
  }
  _use.Receipt->IsAnySuccessfulPayment = true;
  _use.Analytics->PersonalOfferConsumed(purchase, Offer().OfferInfo);
  bool isRewarded = purchase.Result == Payments::PurchasingResult::Rewarded;
  if (isRewarded) _use.Consumer->ConsumeShopProduct(purchase.ShopProduct, true);
  token.ThrowIfCancelled();

  UpdateActiveOfferAfterPurchase().Forget();
  View().Hide().Forget();
  co_await (isRewarded ? ShowPurchaseRewardAndWaitCollect(purchase.ShopProduct, token)
                       : ShowWhyNotBought(purchase, token));
  Complete(AfterSuccessPurchase());
}

auto ShowPersonalOfferPopupState::ProcessPurchase(Ref<Common::ShopProduct> product, CancellationToken token)
    -> Task<PurchaseResult> {
  Logger().Information("Transaction starting");
  try {
    auto purchase = co_await Children().RunToDisposeForResult(_use.Purchase, {Offer().Id(), product}, {.Token = token});
    Logger().Information("Purchase offer result => " + ToText(purchase.Result));
    if (!purchase.ShopProduct) purchase.ShopProduct = product;
    co_return purchase;
  } catch (const Error&) {
    Logger().Information("Purchase offer unknown error");
  }
  co_return PurchaseResult::Failed(Payments::PurchasingErrorResult::PurchaseWasCancelled, product);
}

Task<> ShowPersonalOfferPopupState::ShowWhyNotBought(PurchaseResult purchase, CancellationToken token) {
  using namespace Common::Localization::CommonTerms;
  auto parent = _use.Overlay->Transform();
  if (purchase.Result == Payments::PurchasingResult::Undefined) {
    auto request = Common::GenericPopupRequest::NoInternetPopupRequest(
        parent, Common::GetTranslation(Common_NoInternetPopup_Title),
        Common::GetTranslation(Common_NoInternetPopup_Text));
    co_await Children().RunToDispose(_use.StockPopup, request, {.Token = token});
  } else if (purchase.PurchasingErrorResult == Payments::PurchasingErrorResult::PurchaseWasCancelled) {
    co_await Children().RunToDispose(_use.FailedPopup, parent, {.Token = token});
  } else {
    co_await Children().RunToDispose(_use.ResultPopups, {parent, purchase}, {.Token = token});
  }
  token.ThrowIfCancelled();
}

Task<> ShowPersonalOfferPopupState::ShowPurchaseRewardAndWaitCollect(Ref<Common::ShopProduct> product,
                                                                     CancellationToken token) {
  auto parent = _use.Overlay->Transform();
  auto buttonText = co_await Common::GetTranslation(OfferTerms::PersonalOfferPopup_LetsGo);
  token.ThrowIfCancelled();
  try {
    auto background = co_await Children().InitAndRun(_use.Background, parent, token);
    token.ThrowIfCancelled();
    auto popup = co_await Children().Run(_use.SuccessPopup, {product, parent, buttonText}, {.Token = token});
    token.ThrowIfCancelled();
    auto view = popup->Result().Get();
    co_await view->WaitForCollectButtonPressed(token);
    co_await view->TakeRewards(token);
    _use.Consumer->AnimatePurchase(parent, view->CreditsSource(), product);
    co_await Children().Stop(false);
  } catch (const Error&) {
    Logger().Error("Error popup creation with rewards", std::current_exception());
    _use.Consumer->AnimatePurchase({}, {}, product);
  }
}

/// It outlasts the popup: a bought offer must not keep its badge.
Task<> ShowPersonalOfferPopupState::UpdateActiveOfferAfterPurchase() {
  Logger().Information("Updating an active offer");
  _newPersonalOfferAfterPurchase = co_await _use.Offers->UpdateActiveOffer({});
}

StackInstruction ShowPersonalOfferPopupState::AfterSuccessPurchase() {
  auto next = _newPersonalOfferAfterPurchase;
  if (!next) return Exit();
  Logger().Information("Purchased ActiveOptionId => " + std::to_string(Offer().ActiveOptionId()) +
                       "\nNew ActiveOptionId => " + std::to_string(next->ActiveOptionId()));
  bool isAnotherOffer = next->OfferInfo.TemplateId != Offer().OfferInfo.TemplateId;
  bool isNextStep = next->IsRolling() && Offer().ActiveOptionId() < next->ActiveOptionId();
  if (!isAnotherOffer && !isNextStep) return Exit();
  return GoTo(_use.NextOffer).IgnoreInHistory().WithPayload(next);
}

}  // namespace Features::Offers
