/*
 * Makes the badge follow the active offer. Activation and removal share one handler, and updates
 * only refresh the countdown.
 */
#include "store/offers/badges/PersonalOfferBadgeController.h"

#include "common/time/TimeFormat.h"

namespace Features::Offers {

std::string PersonalOfferBadgeView::FormatTime(double seconds) const {
  return Common::ToTotalHoursMinSecs(Common::ToTimeSpan(seconds));
}

Task<> PersonalOfferBadgeController::Running(CancellationToken) {
  auto follow = [this](OfferRef) {
    // Reads the observer, not the event's argument: after a removal there is no active offer, so
    // the id is empty. This also lets the first call below pass null.
    auto active = _offers->ActiveOffer();
    ShowBadgeOf(active ? active->Id() : "");
  };
  Listen(_offers->OfferActivated, follow);
  Listen(_offers->OfferRemoved, follow);
  Listen(_offers->OfferUpdated, [this](OfferRef) { UpdateTimer(); });
  follow(nullptr);
  return {};
}

auto PersonalOfferBadgeController::LoadLook(OfferAssetsProvider& downloads, CancellationToken token) -> Task<Look> {
  // Asked only for a non-empty id, which comes from an active offer. An offer without a template
  // has an empty asset name, so it gets no look and no badge.
  auto name = PersonalOfferAssets::GetAssetName(_offers->ActiveOffer()->OfferInfo.TemplateId);
  auto assets = co_await downloads.LoadAssetsFromCache<PersonalOfferAssets>(name, token);
  co_return Look{assets, assets ? assets->BadgeConfig : nullptr};
}

}  // namespace Features::Offers
