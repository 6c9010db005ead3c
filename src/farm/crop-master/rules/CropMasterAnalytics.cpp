/*
 * Builds the analytics events about crates, their popups and the mini-game, and sends them as
 * authorized ones. Each event starts at the shared factory and gets its fields from the
 * progression or from the arguments. AddLevel gives the place on the map to the events that need
 * it, and FieldOf gives each kind of prize a field of its own. Nothing here changes the player's
 * progress.
 */
#include "farm/crop-master/rules/CropMasterAnalytics.h"

#include "base/Errors.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/LevelNumbers.h"

namespace Features::CropMaster {

using Common::RewardSkuId;

namespace {

constexpr auto kCrateType = "chest_type";

// A perfect diamond crate is reported under the diamond's index.
int ToVisualCrateIndex(CrateType crate) { return int(GetVisualCrateType(crate)); }

// Takes the event by value and hands it back, so that callers can go on adding fields to the
// result.
EventStream::Event AddLevel(EventStream::Event event, Common::MainMapLevelNumber level) {
  return event.With("map_idx", Common::GetMapIndex(level))
      .With("crop_idx", int(Common::GetCropType(level)))
      .With("level_idx", level.Index());
}

// A new kind of prize in the mini-game needs a case here as well, or reporting its bonus throws.
const char* FieldOf(RewardSkuId kind) {
  using namespace Common::BonusEventFields;
  switch (kind) {
    case RewardSkuId::Credits: return CreditsCollected;
    case RewardSkuId::FreeWild: return WildsCollected;
    case RewardSkuId::FreeUndo: return UndoCollected;
    case RewardSkuId::FreeRoundsMode1: return FreeRoundsCollected;
    case RewardSkuId::FreePlus5: return Plus5Collected;
    case RewardSkuId::PowerUpRemoveCards: return Remove3CardsCollected;
    case RewardSkuId::PowerUpClearPlayables: return RemoveFirstCardCollected;
    case RewardSkuId::PowerUpWildDrop: return Wilds3Collected;
    case RewardSkuId::PowerUpRemoveValueChangers: return ValueChangerRemoverCollected;
    case RewardSkuId::PowerUpRemoveCodeBreakers: return CodeBreakerRemoverCollected;
    case RewardSkuId::PowerUpRemoveBombs: return SuicideRemoverCollected;
    case RewardSkuId::DoubleCredits: return DoubleCreditsCollected;
    default: throw ArgumentOutOfRange("rewardType", "Crop Master did not use other rewards.");
  }
}

}  // namespace

void CropMasterAnalytics::TrackProgress(const CropProgressionData& progression) {
  // Two levels go into this event: the latest completed one gives user_level, while LatestLevel
  // gives the map, crop and level indexes.
  auto event = _events->Create("star_chase_progress").With("user_level", progression.LatestCompletedLevel.Number());
  _stream->SendAuthorized(AddLevel(std::move(event), progression.LatestLevel)
                              .With("total_starts_collected", progression.TotalEarnedStars)
                              .With(kCrateType, ToVisualCrateIndex(progression.Crate)));
}

// The click event carries the same kind of id, so passing one id to both calls ties a click to its
// impression.
void CropMasterAnalytics::TrackIntroImpression(const std::string& impressionId) {
  _stream->SendAuthorized(
      _events->Create("star_chase_tutorial_appeared").With(Common::TutorialEventFields::EventId, impressionId));
}
void CropMasterAnalytics::TrackIntroClick(const std::string& impressionId) {
  _stream->SendAuthorized(
      _events->Create("star_chase_tutorial_click").With(Common::TutorialEventFields::EventId, impressionId));
}

void CropMasterAnalytics::TrackEndOfCropPopup(Common::MainMapLevelNumber latestLevel) {
  _stream->SendAuthorized(AddLevel(_events->Create("end_of_crop_popup"), latestLevel));
}

void CropMasterAnalytics::TrackCompleteCropPopup(const CropProgressionData& progression) {
  _stream->SendAuthorized(AddLevel(_events->Create("star_chase_completed"), progression.LatestLevel)
                              .With("total_starts_collected", progression.TotalEarnedStars)
                              .With(kCrateType, ToVisualCrateIndex(progression.Crate))
                              .With("picks_count", progression.GetPicksForCrate(progression.Crate))
                              .With("is_replay", progression.CropContainsReplayedLevels));
}

void CropMasterAnalytics::TrackMiniGameBonus(CrateType crate, int pickCount, const Common::RewardList& rewards) {
  using namespace Common::BonusEventFields;
  // Here reward_type holds the crate's index, not the kind of a prize; the prizes follow as
  // separate fields.
  auto event = Common::AddBonusDataEvent(_events->Create("bonus"), _online->IsOnline(), BonusTypeCropMaster)
                   .With("reward_type", ToVisualCrateIndex(crate))
                   .With("picks_count", pickCount);
  for (auto& reward : rewards) {
    // The kind picks the field and the amount is its value, so a second reward of one kind would
    // replace the first. A reward without an amount makes the cast throw, and then nothing is
    // sent, because sending comes after the loop.
    event.Fields[FieldOf(reward->Kind)] = {ToJson(dynamic_cast<const Common::ITransactionWithAmount&>(*reward).Amount)};
  }
  _stream->SendAuthorized(std::move(event));
}

void CropMasterAnalytics::TrackMiniGameFinished(CrateType crate) {
  _stream->SendAuthorized(_events->Create("star_chase_minigame_finished").With(kCrateType, int(crate)));
  // The stream is flushed at once here, unlike after the other events.
  _stream->Flush();
}

}  // namespace Features::CropMaster
