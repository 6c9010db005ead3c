/*
 * Makes a message's look ready before its popup opens, from the cache if possible and otherwise by
 * a download behind a loader. Both ways end in the same cache check. With its look at hand the
 * message is recorded as viewed, announced as activated and passed to the popup state; without it,
 * it is announced as removed and the flow goes back.
 */
#include "store/offers/messages/states/PreloadingInAppResourcesState.h"

#include "base/Timeout.h"
#include "common/localization/Localization.h"
#include "framework/controllers/RunController.h"
#include "presentation/localization/Terms.h"
#include "store/offers/messages/states/InAppPopupState.h"

namespace Features::Offers {

Task<StackInstruction> PreloadingInAppResourcesState::RunningForResult(CancellationToken token) {
  Ref<InAppPopupAssets> assets;
  // An automatic message opens no window, so it goes on with null assets.
  if (!_inApp->IsAutomaticExecutable()) {
    assets = co_await PreloadAndValidateInAppAssets(token);
    if (!assets) assets = co_await LoadBehindLoader(token);
    if (!assets) {
      // After a timeout the push stays unconfirmed; only a look that failed outright settles it.
      if (!_isLookLate) _use.Confirmations->SendExplicitConfirmation(*_inApp);
      _use.Observer->InAppRemoved(_inApp);
      co_return GoBack();
    }
  }
  co_await SetInAppsAsViewed();
  token.ThrowIfCancelled();
  _use.Observer->InAppActivated(_inApp);
  co_return GoTo(_use.Popup).IgnoreInHistory().WithPayload({_inApp, assets});
}

Task<Ref<InAppPopupAssets>> PreloadingInAppResourcesState::PreloadAndValidateInAppAssets(CancellationToken token) {
  auto& names = _inApp->Assets();
  Ref<InAppPopupAssets> popup;
  // The badge is only checked for, not returned. If it is needed and missing, the popup's look
  // isn't loaded either and the result is null.
  if (!_inApp->HasBadge() ||
      co_await _use.Assets->LoadAssetsFromCache<InAppBadgeAssets>(names.BadgeData.AssetKey, token)) {
    popup = co_await _use.Assets->LoadAssetsFromCache<InAppPopupAssets>(names.PopupAssetKey, token);
  }
  token.ThrowIfCancelled();
  co_return popup;
}

Task<Ref<InAppPopupAssets>> PreloadingInAppResourcesState::LoadBehindLoader(CancellationToken token) {
  auto text = co_await Common::GetTranslation(Common::Localization::CommonTerms::Loader_Loading);
  token.ThrowIfCancelled();
  auto loader = co_await Children().Run(_use.Loader, {_use.Overlay->Transform(), text}, {.Token = token});
  Ref<InAppPopupAssets> assets;
  try {
    // The download gets no token, so running out of time ends the waiting but not the download.
    if (co_await WaitInTime(DownloadInAppAssets(), token)) assets = co_await PreloadAndValidateInAppAssets(token);
  } catch (const TimedOut&) {
    _isLookLate = true;
  }
  // Reached after a success, a failed download and a timeout alike, so the loader doesn't stay on
  // the screen.
  co_await TryStop(loader);
  co_return assets;
}

Task<bool> PreloadingInAppResourcesState::DownloadInAppAssets() {
  constexpr auto kCompleted = Assets::AssetStatus::Completed;
  auto& names = _inApp->Assets();
  auto popup = co_await _use.Assets->DownloadAssets<InAppPopupAssets>(names.PopupAssetKey, {});
  // Requested even for a message without a badge, but the status then has no say in isWhole.
  auto badge = co_await _use.Assets->DownloadAssets<InAppBadgeAssets>(names.BadgeData.AssetKey, {});
  bool isWhole = popup == kCompleted && (badge == kCompleted || !_inApp->HasBadge());
  if (!isWhole) _use.Notifier->InAppResourceDownloadError(_inApp);
  co_return isWhole;
}

Task<> PreloadingInAppResourcesState::SetInAppsAsViewed() {
  // Recorded on the device before the report, so the cooldown starts even if the server is slow to
  // answer.
  _use.Views->AddViewInfo(*_inApp, _inApp->HasReward());  // the server hears of a reward when it is collected
  try {
    co_await WithTimeout(_use.InApps->SetInAppsAsViewed({}), LongestReport);
  } catch (const TimedOut&) {  // the report goes on behind the popup
  }
}

}  // namespace Features::Offers
