#include "farm/deco/states/DecoStoreConfirmationPopupStateImplementation.h"

#include "farm/deco/DecoTerms.h"
#include "farm/deco/api/DecoAddressableNames.h"

namespace Features::Deco {

static Task<std::string> GetMetaItemAvailabilityText(Common::DecoItemData item, bool isAvailable) {
  namespace Terms = Common::Localization::DecoCollection;
  auto eventName = IsMetaDataValid(item) ? item.MetaEventData->Name : "";
  co_return co_await Common::GetTranslation(
      isAvailable ? Terms::ConfirmationPopup_AvailableNow : Terms::ConfirmationPopup_WillAvailable, {eventName});
}

Task<> DecoStoreConfirmationPopupStateImplementation::OnOpen(CancellationToken token) {
  namespace Names = DecoAddressableNames;
  auto state = _use.State->Get();
  auto* found = state ? GetDecoItem(*state, Payload().ViewInfo.Id) : nullptr;
  if (!found) co_return GoToPreviousState();
  auto item = *found;
  auto icon = co_await GetDecoCurrencyIcon(Assets(), state->CollectionId, token);
  co_await OpenWindow(Names::GetDecoStoreConfirmationPopupKey(state->CollectionId), _use.Popup->OwnerLink(), token);
  co_await OpenPreview(Names::GetItemPreviewKey(state->CollectionId, item.DecoId), token);
  if (icon) View().SetCurrencyImage(icon);
  View().SetItemName(Payload().ViewInfo.Name);
  if (item.Type == Common::DecoItemType::Meta) {
    bool isLive = Payload().ViewInfo.CouponStatus == DecoCouponStatus::Live;
    auto text = co_await GetMetaItemAvailabilityText(item, isLive);
    View().SetMetaInfo(text);
  } else {
    View().SetItemPrice(item.Cost);
  }
  View().SetCloseButtonActive(!Payload().IsTutorial);
  OnTap(View().BuyButtonClicked, &DecoStoreConfirmationPopupStateImplementation::OnBuy);
  _use.Analytics->SendImpression(DecoCollectionEventNames::DecoStoreConfirmationImpression);
}

Task<> DecoStoreConfirmationPopupStateImplementation::OpenPreview(std::string key, CancellationToken token) {
  try {
    co_await OpenView<Engine::Node>(key, View().ContentParent(), token);
    co_return;
  } catch (const Error&) {
    Logger().Error("Failed to load deco item preview for key " + key, std::current_exception());
  }
  co_await OpenView<Engine::Node>(DecoAddressableNames::DecoItemDefaultPreviewKey, View().ContentParent(), token);
}

Task<> DecoStoreConfirmationPopupStateImplementation::OnShow(CancellationToken token) {
  co_await View().Show();
  if (Payload().IsTutorial && !token.IsCancelled())
    Children().InitAndRun(_use.Lesson, View().ContentParent(), token).Forget();
}

Task<> DecoStoreConfirmationPopupStateImplementation::OnClose() {
  if (!Payload().IsTutorial) GoToPreviousState();
  return {};
}

Task<> DecoStoreConfirmationPopupStateImplementation::OnStop(bool isForced) {
  if (Payload().IsTutorial) {  // it is over however the popup ends, and even if the game ends during the purchase
    _use.Tutorials->SetDecoStorePopup2Completed();
    _use.Save->RequestSave(true);
  }
  return WindowBehind::OnStop(isForced);
}

void DecoStoreConfirmationPopupStateImplementation::OnBuy() {
  _use.Analytics->SendClick(DecoCollectionEventNames::DecoStoreConfirmBuyClick);
  auto state = _use.State->Get();
  auto* item = state ? GetDecoItem(*state, Payload().ViewInfo.Id) : nullptr;
  if (!item) return GoToPreviousState();
  if (_use.Finance->IsEnough(Common::PriceWithAmount(Common::RewardSkuId::DecoCurrency, item->Cost))) {
    Complete(GoTo(_use.Purchase).IgnoreInHistory().WithPayload(*item));
  } else {
    Complete(GoTo(_use.LowOnCurrency).WithPayload(*item));
  }
}

}  // namespace Features::Deco
