/*
 * Turns the farm's happenings into analytics events and error alerts and hands them to the stream.
 * Events start from the common factory, get their fields one by one and leave either by login or
 * as authorized. Full reward lists pass through AsReported on their way, which changes the unit of
 * one duration. The final prize and the named clicks carry an appearance id that stays the same
 * until UpdateAppearanceId is called.
 */
#include "farm/season/service/FarmReports.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/rewards/Sku.h"
#include "common/texts/UpperCaseGuid.h"

namespace Features::Farm {

using Common::AddImpressionAdditionalData;

/// Events tell the length of a turbo harvest in seconds.
static IFarmAnalytics::Rewards AsReported(IFarmAnalytics::Rewards rewards) {
  // Takes the first entry with this SKU; a duration of 90000 becomes 90. The list came by value,
  // so the caller's rewards keep their milliseconds. A list must pass here once, as a second pass
  // would divide again.
  auto turbo = std::ranges::find(rewards, std::int32_t(Common::SkuId::TurboHarvest), &Common::RewardListData::SkuId);
  if (turbo != rewards.end()) turbo->SkuData.Duration /= 1000;
  return rewards;
}

// FarmService sends this after a load attempt has gone through all keys without failing.
void FarmAnalytics::SendFarmAssetsDownloadedImpression() {
  _stream->SendAsyncByLogin(Impression("farm_assets_downloaded"));
}

// FarmService sends this once before its first attempt, even if it turns out that nothing has to
// be downloaded.
void FarmAnalytics::SendFarmAssetsDownloadingImpression() {
  _stream->SendAsyncByLogin(Impression("farm_assets_downloading"));
}

void FarmAnalytics::SendEventEndRewardPopupImpression(std::int32_t gemsBalance) {
  // The balance goes into the additional data, not into a field of its own.
  _stream->SendAsyncByLogin(
      AddImpressionAdditionalData(Impression("mf_event_end_reward_popup"), "gems_balance", gemsBalance));
}

// creditsRewards may be null; the event then goes out without rewards.
void FarmAnalytics::SendFinalPrizeImpression(const Common::RewardListData* creditsRewards) {
  auto event = Impression("farm_big_prize_impression").With(Common::ImpressionEventFields::AppearanceId, _appearanceId);
  if (creditsRewards) {
    // Just the SKU and the amount are copied. The other fields keep their defaults, so further
    // details of the reward do not get into the report.
    Common::RewardListData reduced;
    reduced.SkuId = creditsRewards->SkuId;
    reduced.SkuData.Amount = creditsRewards->SkuData.Amount;
    event = AddImpressionAdditionalData(std::move(event), "rewards", reduced);
  }
  _stream->SendAuthorized(std::move(event));
}

void FarmAnalytics::SendFarmRewardChapterPopupImpression(FarmAnalyticRewardChapterPopupData data) {
  // Must come before the event is built, as the whole of data is written into it below. The amount
  // there is the number of entries, not their sum: three rewards give 3, whatever each of them
  // holds.
  data.Rewards = AsReported(std::move(data.Rewards));
  _stream->SendAuthorized(Impression("farm_reward_chapter_popup")
                              .With("amount", std::int32_t(data.Rewards.size()))
                              .With(Common::CommonEventFields::AdditionalData, data));
}

// Built without SendClick, since it adds the button's name and carries no appearance id.
void FarmAnalytics::SendOOGPopupClickImpression(const std::string& ctaButtonName) {
  _stream->SendAuthorized(AddImpressionAdditionalData(_events->CreateImpressionClick(kFeatureName, "oog_popup_click"),
                                                      Common::CommonEventFields::Cta, ctaButtonName));
}

void FarmAnalytics::SendFarmChapterBonus(std::int32_t chapterId, Rewards rewards,
                                         const std::string& biEventSourceUuid) {
  // Shares the event name "bonus" with the gems conversion; the bonus type tells them apart. The
  // source uuid is passed through as the caller gave it.
  _stream->SendAuthorized(_events->Create("bonus")
                              .With(Common::BonusEventFields::BonusType, "farm_chapter_completed")
                              .With("chapter_id", chapterId)
                              .With(Common::CommonEventFields::SourceUuid, biEventSourceUuid)
                              .With(Common::BonusEventFields::Rewards, AsReported(std::move(rewards))));
}

void FarmAnalytics::SendUserConfig(const GemsAccumulationAnalyticsData& data) {
  // The values are copied from data as they are, except for the number of credits loot cards,
  // which is a fixed 0.
  _stream->SendAuthorized(_events->Create("farm_user_config")
                              .With("gems_factor", data.GemsFactor)
                              .With("selected_mode", data.Mode)
                              .With("gems_loot_card_number", data.LootCardCount)
                              .With("credits_loot_card_number", 0)
                              .With("no_stars_multiplier", data.NoStarsMultiplier)
                              .With("star_multiplier_1", data.OneStarMultiplier)
                              .With("stars_multiplier_2", data.TwoStarsMultiplier)
                              .With("stars_multiplier_3", data.ThreeStarsMultiplier));
}

void FarmAnalytics::SendGemsConversionBonus(std::int32_t gemsBalance, Rewards rewards) {
  // The balance is reported as handed in; it is not worked out from the rewards.
  _stream->SendAuthorized(_events->Create("bonus")
                              .With(Common::BonusEventFields::BonusType, "gems_conversion")
                              .With(Common::BonusEventFields::Rewards, AsReported(std::move(rewards)))
                              .With("gems", gemsBalance));
}

// FarmService calls this in Init, so the clicks and final prizes reported until the next Init
// share one id.
void FarmAnalytics::UpdateAppearanceId() { _appearanceId = Common::NewUpperCaseGuid(); }

// The click methods in the header differ by name alone and all end here.
void FarmAnalytics::SendClick(const std::string& name) {
  _stream->SendAuthorized(_events->CreateImpressionClick(kFeatureName, name)
                              .With(Common::ImpressionEventFields::AppearanceId, _appearanceId));
}

// All farm alerts are the same kind of event and are told apart by error_type. Further fields are
// added by the caller before sending.
EventStream::Event FarmAlerts::Alert(const std::string& name) {
  return _events->Create("farm_error").With("error_type", name);
}

void FarmAlerts::SendInvalidLootConfigAlert(const std::string& configHash) {
  Send(Alert("loot_config_invalid").With("config_hash", configHash));
}

// No comparison is made here: the caller has found the mismatch. Both counts are sent, so a report
// with 5 in the config and 4 in the assets shows which side lacks a chapter.
void FarmAlerts::SendFarmProgressChaptersCountMismatchAssetsAlert(int inConfig, int inAssets) {
  Send(Alert("progression_chapters_count_mismatch_assets")
           .With("chapters_count_in_config", inConfig)
           .With("chapters_count_in_assets", inAssets));
}

// The chapter's id goes along because the counts are for one chapter and would not tell which.
void FarmAlerts::SendFarmProgressTasksInChapterMismatchAssetsAlert(int chapterId, int inConfig, int inAssets) {
  Send(Alert("progression_tasks_in_chapter_mismatch_assets")
           .With("chapter_id", chapterId)
           .With("tasks_count_in_config", inConfig)
           .With("tasks_count_in_assets", inAssets));
}

void FarmAlerts::SendChapterSkinChooseMismatchAssetsAlert(int chapterId, int tasksId) {
  Send(Alert("skinchoose_mismatch_assets").With("chapter_id", chapterId).With("task_id", tasksId));
}

void FarmAlerts::SendDecoPlacementMismatchAssets(int itemDecorationId, int seasonId) {
  Send(Alert("decoplacement_mismatch_assets").With("deco_id", itemDecorationId).With("seasonId", seasonId));
}

// The source type is passed on unchecked as the caller names it.
void FarmAlerts::SendGemsAccumulationFarmInactive(const std::string& sourceType) {
  Send(Alert("gems_accumulation_farm_inactive").With("source_type", sourceType));
}

}  // namespace Features::Farm
