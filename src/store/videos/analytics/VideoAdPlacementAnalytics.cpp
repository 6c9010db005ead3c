/*
 * Builds and sends the events that features report about their video offers: impressions,
 * tutorial, play-more clicks and granted bonuses. Most of the work is in the bonus event, whose
 * fields depend on the placement and on the rewards found in it. AddRewardFields fills them in and
 * tells whether the placement is known, which decides between sending and a warning.
 */
#include "store/videos/analytics/VideoAdPlacementAnalytics.h"

#include <fmt/format.h>

#include <cmath>

#include "base/Log.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/queries/VideoAdQueries.h"
#include "common/rewards/Sku.h"

namespace Common::VideoAdService {

void VideoAdPlacementAnalytics::SendPlacementImpressionEvent(VideoAdPlacement placement,
                                                             VideoAdAvailability availability) {
  auto& reports = _use.Reports;
  if (availability == VideoAdAvailability::UnavailableVideo)
    reports.Stream->SendAuthorized(reports.Create("placement_no_video", placement));
  // Stops the remaining kinds of unavailability, and also the missing video that has just been
  // reported above, from counting as an impression.
  if (availability != VideoAdAvailability::Available) return;
  auto event = AddSegmentId(reports.WithAdsLeft(reports.Create("placement_impression", placement), placement), -1);
  // With changes the event in place, so its result can be ignored. The time left is divided by 60
  // and rounded, with halves going to the even number in the default rounding mode: 150 gives 2.5
  // and is sent as 2.
  if (placement == VideoAdPlacement::Harvest)
    event.With(BonusEventFields::TurboHarvest, std::int64_t(std::llrint(_use.TurboHarvest->GetTimeLeft() / 60)));
  reports.Stream->SendAuthorized(event);
}

void VideoAdPlacementAnalytics::SendPlacementTutorialImpressionEvent(VideoAdPlacement placement) {
  // Sets the placement id directly and not through WithPlacement, so this event has no mediator
  // field.
  auto event = _use.Reports.Events->Create("video_ads_tutorial").With("placement_id", int(placement));
  _use.Reports.Stream->SendAuthorized(AddSegmentId(event, -1));
}

void VideoAdPlacementAnalytics::SendPlayMoreClickEvent(VideoAdPlacement placement, VideoAdPlayMoreButtonType button) {
  _use.Reports.Stream->SendAuthorized(
      _use.Reports.Create("click_playmore", placement).With("click_playmore_button", int(button)));
}

void VideoAdPlacementAnalytics::SendBonusEvent(VideoAdPlacement placement, const RewardsDto& rewards) {
  auto& reports = _use.Reports;
  auto player = _use.Player->Get();
  auto bonus =
      AddBonusDataEvent(reports.Events->Create("bonus"), _use.Online->IsOnline(), BonusEventFields::BonusTypeVideoAds);
  auto event = AddSegmentId(reports.WithPlacement(bonus, placement), -1)
                   .With(PlayerDataEventFields::Level, GetLatestLevel(*player, *player).Number());
  // For an unknown placement the half-built event is dropped and only the warning remains. A new
  // placement with rewards therefore needs its own case in AddRewardFields.
  if (AddRewardFields(event, placement, rewards)) return reports.Stream->SendAuthorized(event);
  GetLogger<VideoAdPlacementAnalytics>()->Warning(
      fmt::format("Can't find reward data provider for placement '{}'", GetName(placement)));
}

bool VideoAdPlacementAnalytics::AddRewardFields(EventStream::Event& event, VideoAdPlacement placement,
                                                const RewardsDto& rewards) const {
  switch (placement) {
    case VideoAdPlacement::Harvest:
      // Turbo is looked for first, as in the harvest offer, so rewards holding both kinds report
      // only turbo. The duration is sent as thousandths, so 90000 becomes 90.
      if (auto* turbo = FindReward(rewards, SkuId::TurboHarvest)) {
        event.With(BonusEventFields::TurboHarvest, turbo->Duration / 1000);
      } else if (FindReward(rewards, SkuId::DoubleHarvest)) {
        event.With(BonusEventFields::CreditsCollected, GetExtraCreditsOfDoubleHarvest());
      }
      // True even when neither reward was found: the placement is known, and the event goes out
      // without a reward field.
      return true;
    case VideoAdPlacement::LevelStart:
      if (auto* discount = FindReward(rewards, SkuId::LevelDiscount)) {
        // Rounded to a whole percentage, halves to the even number in the default mode: 12.5 is
        // sent as 12.
        event.With(BonusEventFields::LevelStartDiscount, std::int64_t(std::nearbyint(discount->DiscountPercent)))
            .With(BonusEventFields::LevelStartDuration, discount->Duration / 1000);
      }
      return true;
    case VideoAdPlacement::CropMaster:
      if (auto* picks = FindReward(rewards, SkuId::CropMasterExtraPicks))
        event.With(BonusEventFields::CropMasterExtraPicks, picks->Amount);
      return true;
    default: return false;
  }
}

double VideoAdPlacementAnalytics::GetExtraCreditsOfDoubleHarvest() const {
  auto player = _use.Player->Get();
  auto plain = _use.HarvestRewards->GetTotalHarvestReward(
      int(player->CropsPlayed.size()), Features::Harvest::HarvestRewardCalculationStrategy::TierBased);
  // Only the part above the plain harvest counts as extra: with a multiplier of 2 and a plain
  // reward of 500 the result is 500, and with a multiplier of 1 it is 0. The multiplier is read
  // from the player now, so the report must be made while it still applies.
  return (player->HarvestMultiplier - 1) * double(plain);
}

}  // namespace Common::VideoAdService
