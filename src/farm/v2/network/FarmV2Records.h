/*
 * Describes the second farm's state as plain records, together with the requests and responses
 * that change it. FarmV2ProgressResponse is the root, from which the house, the tutorial, the
 * permanent areas, the season and the unclaimed rewards hang. The action responses bring back
 * parts of that state in the same record types, so a change to a nested record reaches several
 * messages. Responses derive from Common::JsonData, while requests and nested records don't. A Ref
 * member starts out null and has to be tested before use, as FarmV2InitHouseAreaController does
 * with HouseArea.
 */
#pragma once
#include "common/data/JsonData.h"
#include "common/rewards/RewardRecords.h"

// What the second farm's service sends and is sent. The gaps in the enumerations are part of the format.

namespace Features::FarmV2 {

using Rewards = std::vector<Common::RewardListData>;

enum class FarmV2PermanentAreaType { Regular, WallPlayer };
// FarmV2InitPermanentAreasController switches over these without a default, so a state added here
// would be shown there the way Active is.
enum class FarmV2PermanentAreaState { Locked, Unlocked, Active, Completed };
// SkinChoice moves Completed to 4, while a completed area is 3, so the two states can't be cast
// into each other.
enum class FarmV2PermanentAreaUpgradeState { Locked, Unlocked, Active, SkinChoice, Completed };
enum class FarmV2DecoCollectionType { Full, Medium, Small };
enum class FarmV2PlaceholderType { Regular, House, Ftue, Fence, Gate };
enum class FarmV2PlaceholderDecoItemState { Purchased, Purchasable };
enum class FarmV2TutorialAreaState { Active, Completed };
// Active is 0 here, so a value-initialized season state reads as a running season, not as an
// unknown one.
enum class FarmV2SeasonState { Active, Ended, InActive };
// The value 2 is unused: Completed is 3 for a chapter and for a task, but 2 for the task group
// between them. Compare by name and never by number across the three.
enum class FarmV2SeasonChapterState { Locked = 0, Active = 1, Completed = 3 };
enum class FarmV2SeasonChapterTaskGroupState { Locked, Active, Completed };
enum class FarmV2SeasonChapterTaskState { Locked = 0, Active = 1, Completed = 3 };
enum class FarmV2UnclaimedRewardsType {
  Chapter,
  Exchange,
  FinalPrize,
  DeliveryBonusArea,
  PermanentArea,
  PermanentAreaUpgrade
};

struct FarmV2XpData {
  std::int32_t Level = 0, Percent = 0;
  static void Describe(Fields<FarmV2XpData>& f);
};

struct FarmV2PermanentAreaUpgradeData {
  std::int32_t Id = 0;  ///< within its area
  FarmV2PermanentAreaUpgradeState State{};
  std::vector<std::int32_t> AvailableSkins;
  std::int32_t SkinId = 0;
  // The type is qualified because the member takes the same name; unqualified, Rewards would
  // change its meaning inside the struct.
  FarmV2::Rewards Rewards;
  static void Describe(Fields<FarmV2PermanentAreaUpgradeData>& f);
};

struct FarmV2PermanentAreaData {
  std::int32_t Id = 0;
  FarmV2PermanentAreaType Type{};
  FarmV2PermanentAreaState State{};
  std::int32_t XpLevelThreshold = 0;
  // For the current area the count is compared with the view's stages less one: 4 upgrades fit 5
  // stages.
  std::vector<FarmV2PermanentAreaUpgradeData> Upgrades;
  FarmV2::Rewards Rewards;
  static void Describe(Fields<FarmV2PermanentAreaData>& f);
};
using PermanentAreas = std::vector<Ref<FarmV2PermanentAreaData>>;

struct FarmV2PlaceholderDecoItemData {
  std::int32_t CollectionId = 0, DecoId = 0;
  FarmV2PlaceholderDecoItemState State{};
  static void Describe(Fields<FarmV2PlaceholderDecoItemData>& f);
};

/// A place around the house that holds one decoration.
struct FarmV2PlaceholderData {
  std::int32_t Id = 0;
  FarmV2::FarmV2DecoCollectionType DecoCollectionType{};
  std::vector<FarmV2PlaceholderType> Types;
  // Fill is called only for values above 0.
  std::int32_t SelectedDecoId = 0;  ///< 0: none
  std::vector<FarmV2PlaceholderDecoItemData> DecoItems;
  static void Describe(Fields<FarmV2PlaceholderData>& f);
};

struct FarmV2HouseAreaData {
  std::vector<FarmV2PlaceholderData> Placeholders;
  static void Describe(Fields<FarmV2HouseAreaData>& f);
};

struct FarmV2SeasonChapterTaskData {
  std::int32_t Id = 0;
  FarmV2SeasonChapterTaskState State{};
  std::int32_t Price = 0, XpReward = 0;
  static void Describe(Fields<FarmV2SeasonChapterTaskData>& f);
};

struct FarmV2SeasonChapterTaskGroupData {
  std::int32_t Id = 0;
  FarmV2SeasonChapterTaskGroupState State{};
  std::vector<FarmV2SeasonChapterTaskData> Tasks;
  static void Describe(Fields<FarmV2SeasonChapterTaskGroupData>& f);
};

struct FarmV2SeasonChapterData {
  std::int32_t Id = 0;
  FarmV2SeasonChapterState State{};
  // Progress nests three deep, from chapter to task group to task, and each level has a state of
  // its own.
  std::vector<FarmV2SeasonChapterTaskGroupData> TaskGroups;
  FarmV2::Rewards Rewards;
  static void Describe(Fields<FarmV2SeasonChapterData>& f);
};

struct FarmV2TutorialAreaData {
  FarmV2TutorialAreaState State{};
  std::int32_t StarterKit = 0;
  // The tutorial uses the season's chapter record, so a change to that record affects both.
  Ref<FarmV2SeasonChapterData> Progression;
  static void Describe(Fields<FarmV2TutorialAreaData>& f);
};

struct FarmV2SeasonAreaData {
  std::int32_t SeasonId = 0;
  // Needs 64 bits: a signed 32-bit count of milliseconds ends after about 24.8 days.
  std::int64_t SeasonEndDateMs = 0;
  FarmV2::FarmV2SeasonState SeasonState{};
  std::int32_t RecompletionLoopCount = 0, ChaptersCount = 0, StarterKitGems = 0;
  // Just this chapter comes with its tasks; of the others the record has no more than
  // ChaptersCount.
  Ref<FarmV2SeasonChapterData> CurrentChapter;
  Rewards SeasonCompleteRewards;
  std::string BiEventSourceUuid;
  static void Describe(Fields<FarmV2SeasonAreaData>& f);
};

struct FarmV2UnclaimedRewardObjectData {
  // An upgrade's id counts only within its area, so UpgradeId means nothing without AreaId.
  std::int32_t AreaId = 0, UpgradeId = 0, ChapterId = 0;
  static void Describe(Fields<FarmV2UnclaimedRewardObjectData>& f);
};

struct FarmV2UnclaimedRewardsData {
  std::int32_t BonusId = 0;
  FarmV2UnclaimedRewardsType Type{};
  Ref<FarmV2UnclaimedRewardObjectData> Data;
  FarmV2::Rewards Rewards;
  static void Describe(Fields<FarmV2UnclaimedRewardsData>& f);
};

/// The whole farm. The device keeps the last one.
struct FarmV2ProgressResponse : Common::JsonData {
  std::string FarmName;
  std::int32_t Gems = 0;
  Ref<FarmV2XpData> XP;
  std::int32_t DeliveryBonus = 0;
  Ref<FarmV2HouseAreaData> HouseArea;
  Ref<FarmV2TutorialAreaData> TutorialArea;
  // Holds Refs, so a copy of the list still shares its areas with the original.
  FarmV2::PermanentAreas PermanentAreas;
  Ref<FarmV2SeasonAreaData> SeasonArea;
  std::vector<FarmV2UnclaimedRewardsData> UnclaimedRewards;
  static void Describe(Fields<FarmV2ProgressResponse>& f);
};

// ---- actions

struct FarmV2ClaimRewardsRequest {
  std::int32_t BonusId = 0;
  static void Describe(Fields<FarmV2ClaimRewardsRequest>& f);
};
struct FarmV2ExchangeRequest {
  std::int32_t BonusId = 0;
  static void Describe(Fields<FarmV2ExchangeRequest>& f);
};
struct FarmV2SetNameRequest {
  std::string Name;
  static void Describe(Fields<FarmV2SetNameRequest>& f);
};
struct FarmV2ChooseSkinRequest {
  // Names no area or upgrade, so the request alone doesn't tell what gets the skin.
  std::int32_t SkinId = 0;
  static void Describe(Fields<FarmV2ChooseSkinRequest>& f);
};
struct FarmV2ChooseSkinResponse : Common::JsonData {
  // A list of areas, although a single skin was chosen.
  FarmV2::PermanentAreas PermanentAreas;
  static void Describe(Fields<FarmV2ChooseSkinResponse>& f);
};
struct FarmV2ChooseDecoRequest {
  // The place isn't named here; the response returns it whole.
  std::int32_t SelectedDecoId = 0;
  static void Describe(Fields<FarmV2ChooseDecoRequest>& f);
};
struct FarmV2ChooseDecoResponse : Common::JsonData {
  Ref<FarmV2PlaceholderData> Placeholder;
  static void Describe(Fields<FarmV2ChooseDecoResponse>& f);
};
struct FarmV2PermanentAreaRevealResponse : Common::JsonData {
  Ref<FarmV2PermanentAreaData> PermanentArea;
  static void Describe(Fields<FarmV2PermanentAreaRevealResponse>& f);
};
struct FarmV2CompleteSeasonTaskResponse : Common::JsonData {
  std::int32_t Gems = 0;
  Ref<FarmV2XpData> Xp;
  std::int32_t DeliveryBonus = 0;
  FarmV2::PermanentAreas PermanentAreas;
  // Just the chapter, without the season's end date, state or counts, so those can't be refreshed
  // from this response.
  Ref<FarmV2SeasonChapterData> CurrentChapter;
  std::vector<FarmV2UnclaimedRewardsData> UnclaimedRewards;
  static void Describe(Fields<FarmV2CompleteSeasonTaskResponse>& f);
};
struct FarmV2CompleteTutorialTaskResponse : Common::JsonData {
  std::int32_t Gems = 0;
  Ref<FarmV2XpData> Xp;
  std::int32_t DeliveryBonus = 0;
  // Unlike the season's response, this one brings the whole tutorial area, with its state and its
  // chapter.
  Ref<FarmV2TutorialAreaData> TutorialArea;
  FarmV2::PermanentAreas PermanentAreas;
  std::vector<FarmV2UnclaimedRewardsData> UnclaimedRewards;
  static void Describe(Fields<FarmV2CompleteTutorialTaskResponse>& f);
};
struct FarmV2RecompletionResponse : Common::JsonData {
  Ref<FarmV2SeasonAreaData> SeasonArea;
  static void Describe(Fields<FarmV2RecompletionResponse>& f);
};

}  // namespace Features::FarmV2
