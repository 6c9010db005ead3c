/*
 * Defines plain JSON data records for missions and the farmer pass. MissionDto holds what regular
 * and purchase missions share, and MissionsData keeps the regular ones in three groups, each a row
 * with its own index. FarmerPassData keeps one balance of points beside its lists of
 * MilestoneData. These are state only: nothing here checks times, flags or progress against each
 * other, so whoever changes one field has to keep the related ones in step.
 */
#pragma once
#include "common/player/records/PurchaseRecords.h"
#include "common/rewards/Transactions.h"

namespace Common {
// Declared ahead because C++ wants the TypeOf specialization before the first use that would
// instantiate the general template.
enum class MissionType;
}
/// Stands in texts by names of its own, like "levels_in_row".
template <>
struct TypeOf<Common::MissionType> {
  static const TypeInfo& Info();
};

namespace Common {

// Values count up from 0 by position, so Unknown is 0 and LevelsInRow is 3. Unknown must stay
// first: MissionType{} in RegularMissionDto yields 0, and a mission that was given no type has to
// read as Unknown.
enum class MissionType {
  Unknown,
  CollectStars,
  CompleteLevels,
  LevelsInRow,
  Streaks,
  PlayWilds,
  UnplayedStackCards,
  LevelsOnFirstTry,
  SpecificSuitHearts,
  SpecificSuitSpades,
  SpecificSuitClubs,
  SpecificSuitDiamonds,
  SpecificColorRed,
  SpecificColorBlack,
  LevelsMode2,
  LevelsMode3,
  CollectGems,
  CompleteFarmTasks,
  FrogLevels
};

// None comes first, so the {} initializer in PurchaseMissionDto gives None until a reward type is
// set.
enum class PurchaseMissionRewardType { None, Pinata, LuckyWheel, Simple };

/// No id yet: servers refuse an empty text.
inline constexpr const char* kEmptyGuid = "00000000-0000-0000-0000-000000000000";

struct MissionPopupsData : JsonData {
  Ref<DynamicPopupData> Promo, Reward;
  static void Describe(Fields<MissionPopupsData>& f);
};
// The derived records each have a static Describe that hides this one instead of overriding it, so
// the field list is picked by the type that the caller names, not by the object.
struct MissionDto : JsonData {
  std::string Id, Name;
  std::int64_t SegmentId = 0;
  std::string AbTestGroup;
  double StartTime = 0, EndTime = 0, EndJoinTime = 0;
  std::string MinVersion, MaxVersion;
  bool RestartOnComplete = false;
  std::string CampaignGroupName;
  std::int64_t Priority = 0;
  // Rewards, RewardsDto and RewardsList are separate fields of different types; a change to one
  // doesn't reach the others.
  Ref<RewardsData> Rewards;
  NamedRewardMap RewardsDto;
  Ref<MissionPopupsData> DynamicPopups;
  bool Active = false, PromoShown = false, Completed = false, RewardClaimed = false;
  std::string GroupType;
  bool WasUnsupportedEventSend = false, WasResourcesRequested = false, IsSupported = false;
  RewardList RewardsList;
  static void Describe(Fields<MissionDto>& f);
};
struct RegularMissionDto : MissionDto {
  MissionType MissionType{};
  std::int64_t MissionAmount = 0, Progress = 0;
  std::vector<std::string> Scopes;
  // A fresh record already has text here, so empty() is false; compare with kEmptyGuid instead.
  std::string BonusEventUID = kEmptyGuid;
  std::int32_t ConfigIndex = 0, BoardId = 0, IndexInGroup = 0;
  std::string ConfigId, DynamicEnergyIconUrl;
  std::int64_t StoredProgress = 0, LastDisplayedProgress = 0;
  static void Describe(Fields<RegularMissionDto>& f);
};
struct RegularPromoMissionDto : RegularMissionDto {
  std::string BadgeUrl;
  static void Describe(Fields<RegularPromoMissionDto>& f);
};
struct PurchaseMissionDto : MissionDto {
  std::string BadgeUrl;
  std::vector<PaymentPageV2Reward> PaymentPageV2Rewards;
  Ref<PinataPackageData> Pinata;
  Ref<WheelPackageData> Luckywheel;
  double LastPurchasedMinPrice = 0, LastPurchasedMaxPrice = 0;
  bool LastPurchasedPackageIsLuckyWheel = false;
  std::string LastPurchasedTransactionTicket;
  double LastGeneratedRnd = 0;
  std::string AppearanceId;
  PurchaseMissionRewardType CurrentRewardType{};
  bool PinataUseDefault = false;
  std::int64_t PinataPackageIndex = 0, PinataBindleIndex = 0, SimpleRewardPackageIndex = 0;
  Ref<WheelPackageData> LuckywheelOld;
  static void Describe(Fields<PurchaseMissionDto>& f);
};
struct RegularGroupData : JsonData {
  std::vector<Ref<RegularMissionDto>> RegularMissionsRow;
  // Starts at 0 even while the row is empty, so check it against the size first: a row of 3 allows
  // 0 to 2, an empty one nothing.
  std::int32_t CurrentMissionIndex = 0;
  static void Describe(Fields<RegularGroupData>& f);
};
struct DynamicEnergyJourneyConfig : JsonData {
  double StartTime = 0, EndTime = 0;
  std::string JourneyEventName;
  std::int32_t JourneyMaxProgress = 0;
  bool Active = false;
  std::string SegmentedConfigHash;
  static void Describe(Fields<DynamicEnergyJourneyConfig>& f);
};
struct MissionsData : JsonData {
  double LastUpdateTimestamp = 0;
  Ref<RegularGroupData> RegularGroupData0, RegularGroupData1, RegularGroupData2;
  Ref<DynamicEnergyJourneyConfig> CachedDynamicEnergyJourneyConfig;
  bool IsCollectionFlowInterrupted = false;
  static void Describe(Fields<MissionsData>& f);
};
/// A milestone, a mystery door or the template of one. The lists of game rewards are made when its trail is prepared.
struct MilestoneData : JsonData {
  bool IsRegular = false;
  NamedRewardMap RewardsFreemium, RewardsPremium;
  std::int32_t Target = 0, Weight = 0;
  bool IsFinal = false;
  std::int32_t StartTarget = 0;
  std::string SourceUuid;
  std::int32_t Index = 0, CurrentProgressValue = 0;
  // False at the start, so a milestone counts as unlocked until this is set.
  bool IsPremiumRewardLocked = false;
  RewardList FreemiumRewardsList, PremiumRewardsList;
  static void Describe(Fields<MilestoneData>& f);
};
struct FarmerPassData : JsonData {
  bool IsActive = false;
  std::string ConfigName, ConfigHash;
  double StartTime = 0, EndTime = 0;
  std::int32_t MissionPointsViewedFreemium = 0, MissionPointsViewedPremium = 0, MissionPointsBalance = 0;
  std::vector<Ref<MilestoneData>> RegularMilestonesTrail, MysteryDoorsData, MysteryDoorsTrail;
  std::int32_t GoldenTicketAmount = 0;
  std::int32_t GoldenTicketsForNextPass = 0;  ///< paid after the end, while the player still looked at this one
  bool IsGoldenTrailActive = false, IsPremiumTrailValid = false;
  std::string GoldenTicketTransactionTicket;
  static void Describe(Fields<FarmerPassData>& f);
};

}  // namespace Common
