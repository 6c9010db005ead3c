/*
 * Maps the records of the second farm to the JSON of its service. Each Describe pairs a JSON key
 * with a member, and nested records are reached through members that have a Describe of their own,
 * from the progress at the top down to single tasks and rewards. The keys are fixed by the
 * service, while members may be renamed freely, and several pairs differ in more than case. The
 * same pairs are used for reading and for writing, so a changed key affects both directions.
 * Requests and the responses to single actions follow after the progress record, and those
 * responses reuse its parts.
 */
#include "farm/v2/network/FarmV2Records.h"

namespace Features::FarmV2 {

void FarmV2XpData::Describe(Fields<FarmV2XpData>& f) {
  f("level", &FarmV2XpData::Level);
  f("percent", &FarmV2XpData::Percent);
}

void FarmV2PermanentAreaUpgradeData::Describe(Fields<FarmV2PermanentAreaUpgradeData>& f) {
  // The key says whose id it is, while the member is simply Id. The other records with an id of
  // their own follow the same pattern.
  f("upgradeId", &FarmV2PermanentAreaUpgradeData::Id);
  f("state", &FarmV2PermanentAreaUpgradeData::State);
  f("availableSkins", &FarmV2PermanentAreaUpgradeData::AvailableSkins);
  f("skinId", &FarmV2PermanentAreaUpgradeData::SkinId);
  // Rewards of an upgrade and of an area have different keys, "areaUpgradeRewards" here and
  // "areaRewards" below, though both members are called Rewards.
  f("areaUpgradeRewards", &FarmV2PermanentAreaUpgradeData::Rewards);
}

void FarmV2PermanentAreaData::Describe(Fields<FarmV2PermanentAreaData>& f) {
  f("areaId", &FarmV2PermanentAreaData::Id);
  f("type", &FarmV2PermanentAreaData::Type);
  // Decides, among others, which area counts as the current one: in the tests an area with state 2
  // is chosen over one with state 3.
  f("state", &FarmV2PermanentAreaData::State);
  f("xpLevelThreshold", &FarmV2PermanentAreaData::XpLevelThreshold);
  // May be missing, as for an area that is given with just its id and state.
  f("upgrades", &FarmV2PermanentAreaData::Upgrades);
  f("areaRewards", &FarmV2PermanentAreaData::Rewards);
}

void FarmV2PlaceholderDecoItemData::Describe(Fields<FarmV2PlaceholderDecoItemData>& f) {
  f("collectionId", &FarmV2PlaceholderDecoItemData::CollectionId);
  f("decoId", &FarmV2PlaceholderDecoItemData::DecoId);
  f("state", &FarmV2PlaceholderDecoItemData::State);
}

void FarmV2PlaceholderData::Describe(Fields<FarmV2PlaceholderData>& f) {
  f("placeholderId", &FarmV2PlaceholderData::Id);
  f("decoCollectionType", &FarmV2PlaceholderData::DecoCollectionType);
  f("types", &FarmV2PlaceholderData::Types);
  // The same key as in the body of the request that chooses a decoration.
  f("selectedDecoId", &FarmV2PlaceholderData::SelectedDecoId);
  f("decoItems", &FarmV2PlaceholderData::DecoItems);
}

void FarmV2HouseAreaData::Describe(Fields<FarmV2HouseAreaData>& f) {
  f("placeholders", &FarmV2HouseAreaData::Placeholders);
}

void FarmV2SeasonChapterTaskData::Describe(Fields<FarmV2SeasonChapterTaskData>& f) {
  f("taskId", &FarmV2SeasonChapterTaskData::Id);
  // A task with state 1 is open, and GetCurrentTasks drops the others.
  f("state", &FarmV2SeasonChapterTaskData::State);
  // An amount of gems: the task badge compares it with the player's gems to decide on its bell.
  f("price", &FarmV2SeasonChapterTaskData::Price);
  f("xpReward", &FarmV2SeasonChapterTaskData::XpReward);
}

void FarmV2SeasonChapterTaskGroupData::Describe(Fields<FarmV2SeasonChapterTaskGroupData>& f) {
  f("groupId", &FarmV2SeasonChapterTaskGroupData::Id);
  f("state", &FarmV2SeasonChapterTaskGroupData::State);
  // Kept as a list in the order of the JSON.
  f("tasks", &FarmV2SeasonChapterTaskGroupData::Tasks);
}

void FarmV2SeasonChapterData::Describe(Fields<FarmV2SeasonChapterData>& f) {
  f("chapterId", &FarmV2SeasonChapterData::Id);
  f("state", &FarmV2SeasonChapterData::State);
  // The order matters, since GetCurrentTasks takes the first open group and ignores those after
  // it.
  f("groups", &FarmV2SeasonChapterData::TaskGroups);
  f("chapterRewards", &FarmV2SeasonChapterData::Rewards);
}

void FarmV2TutorialAreaData::Describe(Fields<FarmV2TutorialAreaData>& f) {
  f("state", &FarmV2TutorialAreaData::State);
  // The key "starterKit" appears in the season area too, where it fills a member of another name.
  f("starterKit", &FarmV2TutorialAreaData::StarterKit);
  f("progression", &FarmV2TutorialAreaData::Progression);
}

void FarmV2SeasonAreaData::Describe(Fields<FarmV2SeasonAreaData>& f) {
  f("seasonId", &FarmV2SeasonAreaData::SeasonId);
  // In milliseconds. The task badge divides it by 1000 before it subtracts the current time in
  // seconds.
  f("seasonEndDate", &FarmV2SeasonAreaData::SeasonEndDateMs);
  // The badge for the season's tasks is placed just while this is active.
  f("state", &FarmV2SeasonAreaData::SeasonState);
  f("recompletionLoopCount", &FarmV2SeasonAreaData::RecompletionLoopCount);
  // A count is sent because the record holds one chapter, the current one, and not the whole list.
  f("chaptersCount", &FarmV2SeasonAreaData::ChaptersCount);
  f("starterKit", &FarmV2SeasonAreaData::StarterKitGems);
  // May be missing, and code that reads it has to check, as GetCurrentTasks does.
  f("currentChapter", &FarmV2SeasonAreaData::CurrentChapter);
  // The key and the member differ entirely here, so a search for one doesn't find the other.
  f("grandPrize", &FarmV2SeasonAreaData::SeasonCompleteRewards);
  f("biEventSourceUuid", &FarmV2SeasonAreaData::BiEventSourceUuid);
}

// One shape for rewards from different places, with ids for an area, an upgrade and a chapter.
void FarmV2UnclaimedRewardObjectData::Describe(Fields<FarmV2UnclaimedRewardObjectData>& f) {
  f("areaId", &FarmV2UnclaimedRewardObjectData::AreaId);
  f("upgradeId", &FarmV2UnclaimedRewardObjectData::UpgradeId);
  f("chapterId", &FarmV2UnclaimedRewardObjectData::ChapterId);
}

void FarmV2UnclaimedRewardsData::Describe(Fields<FarmV2UnclaimedRewardsData>& f) {
  // This is the id that a claim sends back to the service.
  f("bonusId", &FarmV2UnclaimedRewardsData::BonusId);
  f("type", &FarmV2UnclaimedRewardsData::Type);
  // The key "ids" fills Data, the record described above, and "skus" fills Rewards.
  f("ids", &FarmV2UnclaimedRewardsData::Data);
  f("skus", &FarmV2UnclaimedRewardsData::Rewards);
}

// The root of what GetProgress returns. An empty object is valid input, so readers must expect
// each part to be missing.
void FarmV2ProgressResponse::Describe(Fields<FarmV2ProgressResponse>& f) {
  f("farmName", &FarmV2ProgressResponse::FarmName);
  f("gems", &FarmV2ProgressResponse::Gems);
  // Spelled XP here and Xp in the responses below, while the JSON key is "xp" in all of them.
  f("xp", &FarmV2ProgressResponse::XP);
  f("deliveryBonus", &FarmV2ProgressResponse::DeliveryBonus);
  f("houseArea", &FarmV2ProgressResponse::HouseArea);
  f("tutorialArea", &FarmV2ProgressResponse::TutorialArea);
  // PermanentFarmRepository replaces this list when areas change and leaves the other fields as
  // they are.
  f("permanentAreas", &FarmV2ProgressResponse::PermanentAreas);
  // Missing when there is no season, which the task badge treats as an inactive one.
  f("seasonArea", &FarmV2ProgressResponse::SeasonArea);
  f("unclaimedRewards", &FarmV2ProgressResponse::UnclaimedRewards);
}

void FarmV2ClaimRewardsRequest::Describe(Fields<FarmV2ClaimRewardsRequest>& f) {
  // Claiming bonus 4 sends {"bonusId":4}.
  f("bonusId", &FarmV2ClaimRewardsRequest::BonusId);
}

// Looks the same as a claim in JSON, for example {"bonusId":6}. The path alone tells the service
// which of the two is meant.
void FarmV2ExchangeRequest::Describe(Fields<FarmV2ExchangeRequest>& f) {
  f("bonusId", &FarmV2ExchangeRequest::BonusId);
}

// The request says "name" where the progress says "farmName", so the two keys must not be unified.
void FarmV2SetNameRequest::Describe(Fields<FarmV2SetNameRequest>& f) { f("name", &FarmV2SetNameRequest::Name); }

void FarmV2ChooseSkinRequest::Describe(Fields<FarmV2ChooseSkinRequest>& f) {
  // The area and the upgrade are missing here because they are part of the path.
  f("skinId", &FarmV2ChooseSkinRequest::SkinId);
}

void FarmV2ChooseSkinResponse::Describe(Fields<FarmV2ChooseSkinResponse>& f) {
  // The key is the plural "permanentAreas", as in the progress, while the answer to an upgrade
  // below uses the singular.
  f("permanentAreas", &FarmV2ChooseSkinResponse::PermanentAreas);
}

void FarmV2ChooseDecoRequest::Describe(Fields<FarmV2ChooseDecoRequest>& f) {
  // For decoration 101 the body is {"selectedDecoId":101}. The placeholder's id is in the path.
  f("selectedDecoId", &FarmV2ChooseDecoRequest::SelectedDecoId);
}

void FarmV2ChooseDecoResponse::Describe(Fields<FarmV2ChooseDecoResponse>& f) {
  f("placeholder", &FarmV2ChooseDecoResponse::Placeholder);
}

void FarmV2PermanentAreaRevealResponse::Describe(Fields<FarmV2PermanentAreaRevealResponse>& f) {
  f("permanentArea", &FarmV2PermanentAreaRevealResponse::PermanentArea);
}

// Carries the parts of the progress that completing a season task can change, so they can be taken
// over without another GetProgress.
void FarmV2CompleteSeasonTaskResponse::Describe(Fields<FarmV2CompleteSeasonTaskResponse>& f) {
  f("gems", &FarmV2CompleteSeasonTaskResponse::Gems);
  f("xp", &FarmV2CompleteSeasonTaskResponse::Xp);
  f("deliveryBonus", &FarmV2CompleteSeasonTaskResponse::DeliveryBonus);
  f("permanentAreas", &FarmV2CompleteSeasonTaskResponse::PermanentAreas);
  // Stands at the top level here, while in the progress it is inside "seasonArea".
  f("currentChapter", &FarmV2CompleteSeasonTaskResponse::CurrentChapter);
  f("unclaimedRewards", &FarmV2CompleteSeasonTaskResponse::UnclaimedRewards);
}

// Like the answer for a season task, but with the tutorial area in place of the current chapter.
void FarmV2CompleteTutorialTaskResponse::Describe(Fields<FarmV2CompleteTutorialTaskResponse>& f) {
  f("gems", &FarmV2CompleteTutorialTaskResponse::Gems);
  f("xp", &FarmV2CompleteTutorialTaskResponse::Xp);
  f("deliveryBonus", &FarmV2CompleteTutorialTaskResponse::DeliveryBonus);
  f("tutorialArea", &FarmV2CompleteTutorialTaskResponse::TutorialArea);
  f("permanentAreas", &FarmV2CompleteTutorialTaskResponse::PermanentAreas);
  f("unclaimedRewards", &FarmV2CompleteTutorialTaskResponse::UnclaimedRewards);
}

void FarmV2RecompletionResponse::Describe(Fields<FarmV2RecompletionResponse>& f) {
  // Gives the season area as a whole, under the same key and in the same shape as in the progress.
  f("seasonArea", &FarmV2RecompletionResponse::SeasonArea);
}

}  // namespace Features::FarmV2
