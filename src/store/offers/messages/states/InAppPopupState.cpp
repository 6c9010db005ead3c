/*
 * Shows one message in a popup, or carries out its action without a window if the message is
 * automatic. OnOpen fills the window and connects its taps. A button or a close first passes
 * through TryProcessPerformedAction, which confirms a plain message or collects a reward, and then
 * ToAction hands the button to the next state; a link goes there directly. The _removed
 * subscription closes the popup when its message is removed elsewhere, until the player's own
 * choice ends it.
 */
#include "store/offers/messages/states/InAppPopupState.h"

#include <fmt/format.h>

#include "store/offers/OffersTerms.h"
#include "store/offers/messages/InAppBonusConverter.h"
#include "store/offers/messages/states/ProcessInAppCtaActionState.h"

namespace Features::Offers {

Task<> InAppPopupState::OnOpen(CancellationToken token) {
  auto inApp = Message();
  if (inApp->IsAutomaticExecutable()) co_return co_await TryToExecuteAutoAction();

  co_await OpenWindow(InAppPopupKey, _use.Overlay->Transform(), token);
  _use.Skins->ApplyDynamicView(Payload().InAppPopupAssets->Popup.get(), View().DynamicView());
  auto information = fmt::format("InApp Id => {0}\nEvent => {1}", inApp->Id(), inApp->InApp.Event);
  co_await View().InitView(information, inApp->Assets(),
                           _use.DynamicFields->GetMappedContent(View().CollectDynamicFields()));
  // InitView isn't given the token, so a cancellation during it is noticed only here, before the
  // view is filled further.
  token.ThrowIfCancelled();
  View().SetRewards(GetInAppRewards(*inApp, *_use.LevelCost));
  auto timer = inApp->Assets().TimerData.Template();
  View().SetTimerText(inApp->SecondsLeftAt(_use.Time->GetCurrentTime()), timer);

  OnTap(View().OnCta, &InAppPopupState::ProcessCta);
  OnTap(View().OnLink, [this](InAppCtaButtonData link) { return CompleteWhenHidden(ToAction(std::move(link))); });
  Listen(_use.Observer->InAppUpdated, [this, timer](InAppRef updated) {
    if (updated->Id() == Message()->Id()) View().SetTimerText(updated->TimeToLiveInSec, timer);
  });
  // Held in a field, unlike the listener above, so that TryProcessPerformedAction can end it
  // early. The Attach below ends it along with the other subscriptions if that never happens.
  _removed = _use.Observer->InAppRemoved.Subscribe(this, [this](InAppRef removed) {
    if (removed->Id() == Message()->Id()) OnBackKeyPressed();
  });
  Subscriptions().Attach([this] { _removed.Dispose(); });
}

StackInstruction InAppPopupState::ToAction(InAppCtaButtonData button) {
  return GoTo(_use.Action).IgnoreInHistory().WithPayload(std::move(button));
}

Task<> InAppPopupState::TryToExecuteAutoAction() {
  auto buttons = Message()->Assets().ConvertToList();
  auto isEnabled = [](auto& button) { return button.InAppCtaButtonData.Enabled; };
  // Only a single enabled button leaves no doubt about what to do. With none or two, a warning is
  // logged and OnClose moves on with an empty button.
  if (std::ranges::count_if(buttons, isEnabled) == 1) {
    return CompleteWhenHidden(ToAction(std::ranges::find_if(buttons, isEnabled)->InAppCtaButtonData));
  }
  Logger().Warning(fmt::format("InApp with ID: {0} for trigger: {1} has wrong configuration for auto action",
                               Message()->Id(), ToText(Message()->Trigger.Trigger)));
  return OnClose();
}

Task<> InAppPopupState::ProcessCta(InAppCtaIndexedButtonData button) {
  using enum InAppCollectRewardStatus;
  // Told before the reward is collected, so the click counts even if collecting fails.
  _use.Notifier->InAppCtaClicked(Message(), button);
  auto status = co_await TryProcessPerformedAction();
  // No status means a plain message. Any other result, such as FailedNoInternet or Undefined,
  // keeps the popup open so that the player can tap again.
  if (!status || status == Collected || status == ViewOnly) {
    co_await CompleteWhenHidden(ToAction(button.InAppCtaButtonData));
  }
}

Task<> InAppPopupState::OnClose() {
  _use.Notifier->InAppPopupClosed(Message());
  // An automatic message has no window, and so no view from which rewards could be shown. The
  // status is ignored here: unlike a button, closing goes through even when the reward didn't
  // come.
  if (HasWindow()) co_await TryProcessPerformedAction();
  co_await CompleteWhenHidden(ToAction({}));
}

Task<std::optional<InAppCollectRewardStatus>> InAppPopupState::TryProcessPerformedAction() {
  namespace Terms = Common::Localization::InApps;
  // Comes first because a removal of this message during the steps below would otherwise press
  // back on a popup that is already being dealt with.
  _removed.Dispose();
  if (Message()->RawData.GetMessageType() != InAppsMessageType::UniRewardPopup) {
    _use.Confirmations->SendExplicitConfirmation(*Message());
    co_return std::nullopt;
  }
  auto token = GetCancellationToken();
  // Stays Undefined if collecting throws, which ProcessCta treats as a failure.
  auto status = InAppCollectRewardStatus::Undefined;
  try {
    status = co_await Children().RunToDisposeForResult(
        _use.Collect, {Message(), _use.Overlay->Transform(), View().RewardsSource()}, {.Token = token});
  } catch (const Error&) {
    if (!token.IsCancelled()) Logger().Warning("InApp Reward collecting failed", std::current_exception());
  }
  // The catch above may have taken a cancellation, so it is raised again here before another popup
  // is opened.
  token.ThrowIfCancelled();
  if (status == InAppCollectRewardStatus::FailedNoInternet) {
    auto request = Common::GenericPopupRequest::NoInternetPopupRequest(
        _use.Overlay->Transform(), Common::GetTranslation(Terms::NoInternetPopup_Title),
        Common::GetTranslation(Terms::NoInternetPopup_Text));
    co_await Children().RunToDispose(_use.StockPopup, request, {.Token = token});
    token.ThrowIfCancelled();
  }
  co_return status;
}

}  // namespace Features::Offers
