/*
 * Chooses the message whose badge is shown. Activations and change requests put a message with a
 * badge forward, a hide request clears it, and the removal of the shown one brings in another
 * active message. The base class then does the switching and asks LoadLook for the picture.
 */
#include "store/offers/badges/InAppsBadgeController.h"

#include "common/localization/Localization.h"
#include "common/time/TimeFormat.h"
#include "presentation/localization/Terms.h"

namespace Features::Offers {

// Fetched ahead because FormatTime can't wait for a translation.
Task<> InAppBadgeView::InitView() {
  _daysWord = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Time_DaysShortcut);
}

std::string InAppBadgeView::FormatTime(double seconds) const {
  return Common::ToFormatTimeWithOptionalDays(Common::ToTimeSpan(seconds), _daysWord);
}

Task<> InAppsBadgeController::Running(CancellationToken) {
  auto showIfItHasOne = [this](InAppRef inApp) {
    if (inApp->HasBadge()) Show(std::move(inApp));
  };
  Listen(_use.Observer->InAppActivated, showIfItHasOne);
  Listen(_use.Notifier->BadgeChangeRequested, showIfItHasOne);
  Listen(_use.Notifier->BadgeHideRequested, [this] { Show(nullptr); });
  Listen(_use.Observer->InAppRemoved, [this](InAppRef removed) {
    // Removing a message that isn't the current one leaves the badge alone.
    if (_inApp && _inApp->Id() == removed->Id()) Show(_use.Active->ActiveInAppWithBadge());
  });
  Listen(_use.Observer->InAppUpdated, [this](InAppRef updated) {
    if (updated == _inApp) UpdateTimer();
  });
  // Picks up a message that was active before the subscriptions existed.
  Show(_use.Active->ActiveInAppWithBadge());
  return {};
}

// Sets _inApp first, because ShowBadgeOf may start the change at once and LoadLook reads it.
void InAppsBadgeController::Show(InAppRef inApp) {
  _inApp = std::move(inApp);
  ShowBadgeOf(_inApp ? std::to_string(_inApp->Id()) : "");
}

auto InAppsBadgeController::LoadLook(OfferAssetsProvider& downloads, CancellationToken token) -> Task<Look> {
  auto assets = co_await downloads.LoadAssetsFromCache<InAppBadgeAssets>(_inApp->Assets().BadgeData.AssetKey, token);
  co_return Look{assets, assets ? assets->Badge : nullptr};
}

}  // namespace Features::Offers
