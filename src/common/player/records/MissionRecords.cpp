/*
 * Converts missions and the farmer pass between their records and JSON. Mission types get special
 * treatment: they travel as texts from a table, through Read and Write functions placed in the
 * type's TypeInfo. The Describe functions below list the fields, and derived missions first take
 * over those of their base. Most text, list and object fields carry a NotNull condition, and
 * values registered through Memory have no key.
 */
#include "common/player/records/MissionRecords.h"

using Common::MissionType;

// The position of a text is the numeric value of its MissionType: stars is 1, wilds is 5 and
// frog_levels is 18. The order must follow the enum, so a text inserted in the middle would give
// new meaning to those after it, and a new type belongs at its own number.
static constexpr std::string_view kTexts[] = {"unknown",        "stars",
                                              "levels",         "levels_in_row",
                                              "streaks",        "wilds",
                                              "save_cards",     "levels_first_try",
                                              "play_hearts",    "play_spades",
                                              "play_clubs",     "play_diamonds",
                                              "play_red_cards", "play_black_cards",
                                              "levels_mode_2",  "levels_mode_3",
                                              "collect_gems",   "my_farm_complete_tasks",
                                              "frog_levels"};

const TypeInfo& TypeOf<MissionType>::Info() {
  // A function-local static is built once, on the first call, and C++ makes that safe across
  // threads. Later calls return the same object, so references to it stay valid.
  static const TypeInfo info = [] {
    // Starts from the ordinary enum description and replaces just Read and Write below; the rest
    // stays as FieldTypes::Enum made it.
    TypeInfo made = FieldTypes::Enum(sizeof(MissionType), true, &NamesOf<MissionType>);
    made.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      // A null becomes the first text, "unknown", and so ends as value 0 without raising an error.
      auto text = reader.IsNull() ? std::string(kTexts[0]) : reader.Text();
      auto known = std::ranges::find(kTexts, text);
      // The table comes first: "wilds" is found at position 5 and becomes MissionType(5). A text
      // outside the table goes to FromText, which also lets the form that Write takes from ToText
      // be tried on the way back.
      auto type = known != std::end(kTexts) ? MissionType(known - std::begin(kTexts)) : FromText<MissionType>(text);
      // Tests whether a result exists, not whether it is 0, so "unknown" passes. Throwing before
      // the assignment leaves the target value as it was.
      if (!type) throw JsonError("Cannot read type MissionType");
      *static_cast<MissionType*>(value) = *type;
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      auto type = *static_cast<const MissionType*>(value);
      // The conversion to an unsigned index also covers negative values: they become huge and fail
      // the size check below, so one comparison guards both ends.
      auto index = static_cast<size_t>(type);
      // With 19 texts, 18 gives "frog_levels" and 19 goes to ToText, so the table is not read past
      // its end.
      writer.Text(index < std::size(kTexts) ? std::string(kTexts[index]) : ToText(type));
    };
    return made;
  }();
  return info;
}

namespace Common {

void MissionPopupsData::Describe(Fields<MissionPopupsData>& f) {
  f("promo", &MissionPopupsData::Promo, Write::NotNull);
  f("reward", &MissionPopupsData::Reward, Write::NotNull);
}
void MissionDto::Describe(Fields<MissionDto>& f) {
  f("id", &MissionDto::Id, Write::NotNull);
  f("name", &MissionDto::Name, Write::NotNull);
  f("segmentId", &MissionDto::SegmentId);
  f("abTestGroup", &MissionDto::AbTestGroup, Write::NotNull);
  f("startTime", &MissionDto::StartTime);
  f("endTime", &MissionDto::EndTime);
  f("endJoinTime", &MissionDto::EndJoinTime);
  f("minVersion", &MissionDto::MinVersion, Write::NotNull);
  f("maxVersion", &MissionDto::MaxVersion, Write::NotNull);
  f("restartOnComplete", &MissionDto::RestartOnComplete);
  f("campaignGroupName", &MissionDto::CampaignGroupName, Write::NotNull);
  f("priority", &MissionDto::Priority);
  f("rewards", &MissionDto::Rewards, Write::NotNull);
  // Two reward fields stand side by side: rewards fills Rewards, and skuRewards fills RewardsDto.
  // They are independent, so setting one does not fill the other.
  f("skuRewards", &MissionDto::RewardsDto, Write::NotNull);
  f("dynamicPopups", &MissionDto::DynamicPopups, Write::NotNull);
  f("active", &MissionDto::Active);
  f("promoShown", &MissionDto::PromoShown);
  f("completed", &MissionDto::Completed);
  f("rewardClaimed", &MissionDto::RewardClaimed);
  // The key is group, the member GroupType.
  f("group", &MissionDto::GroupType, Write::NotNull);
  f("WasUnsupportedEventSend", &MissionDto::WasUnsupportedEventSend);
  f("WasResourcesRequested", &MissionDto::WasResourcesRequested);
  f("IsSupported", &MissionDto::IsSupported);
  // Registered without a key, so the list has no JSON name, unlike the two reward fields above.
  f.Memory(&MissionDto::RewardsList);
}
void RegularMissionDto::Describe(Fields<RegularMissionDto>& f) {
  // Takes over the common mission fields. Without this call the id, times and state flags of a
  // regular mission would be absent from its description.
  f.Base<MissionDto>();
  f("missionType", &RegularMissionDto::MissionType);
  f("missionAmount", &RegularMissionDto::MissionAmount);
  // Progress, StoredProgress and LastDisplayedProgress are three separate values with their own
  // keys; updating one does not move the others.
  f("progress", &RegularMissionDto::Progress);
  f("scopes", &RegularMissionDto::Scopes, Write::NotNull);
  f("bonusUID", &RegularMissionDto::BonusEventUID);
  f("configMissionIndex", &RegularMissionDto::ConfigIndex);
  // The key speaks of a trail index and the member of a board id, and the next line also pairs two
  // unlike names, so match these by key.
  f("configTrailIndex", &RegularMissionDto::BoardId);
  f("configBiPropGroupIndex", &RegularMissionDto::IndexInGroup);
  f("configId", &RegularMissionDto::ConfigId, Write::NotNull);
  f("dynamicEnergyIconUrl", &RegularMissionDto::DynamicEnergyIconUrl, Write::NotNull);
  f("StoredProgress", &RegularMissionDto::StoredProgress);
  f("LastDisplayedProgress", &RegularMissionDto::LastDisplayedProgress);
}
void RegularPromoMissionDto::Describe(Fields<RegularPromoMissionDto>& f) {
  // Names the direct base, whose own Describe brings in MissionDto. Naming MissionDto here too
  // would list the common fields twice.
  f.Base<RegularMissionDto>();
  f("badgeUrl", &RegularPromoMissionDto::BadgeUrl, Write::NotNull);
}
void PurchaseMissionDto::Describe(Fields<PurchaseMissionDto>& f) {
  f.Base<MissionDto>();
  f("badgeUrl", &PurchaseMissionDto::BadgeUrl, Write::NotNull);
  f("paymentPageV2Rewards", &PurchaseMissionDto::PaymentPageV2Rewards, Write::NotNull);
  f("pinata", &PurchaseMissionDto::Pinata, Write::NotNull);
  // Differs from the key luckyWheel at the end of this function only by its capital W. The two
  // fill different members, so keys must be compared with regard to case.
  f("luckywheel", &PurchaseMissionDto::Luckywheel, Write::NotNull);
  f("lastPurchasedMinPrice", &PurchaseMissionDto::LastPurchasedMinPrice);
  f("lastPurchasedMaxPrice", &PurchaseMissionDto::LastPurchasedMaxPrice);
  f("lastPurchasedPackageIsLuckyWheel", &PurchaseMissionDto::LastPurchasedPackageIsLuckyWheel);
  f("lastPurchasedTransactionTicket", &PurchaseMissionDto::LastPurchasedTransactionTicket, Write::NotNull);
  f("lastGeneratedRnd", &PurchaseMissionDto::LastGeneratedRnd);
  f("appearanceId", &PurchaseMissionDto::AppearanceId, Write::NotNull);
  f("currentRewardType", &PurchaseMissionDto::CurrentRewardType);
  f("pinataUseDefault", &PurchaseMissionDto::PinataUseDefault);
  f("pinataPackageIndex", &PurchaseMissionDto::PinataPackageIndex);
  // The spelling is part of the key and must stay as long as data uses it.
  f("pinataBindleIndex", &PurchaseMissionDto::PinataBindleIndex);
  f("simpleRewardPackageIndex", &PurchaseMissionDto::SimpleRewardPackageIndex);
  // The old form of the wheel keeps its own key and member, so data under it does not mix with
  // Luckywheel.
  f("luckyWheel", &PurchaseMissionDto::LuckywheelOld, Write::NotNull);
}
void RegularGroupData::Describe(Fields<RegularGroupData>& f) {
  f("regularMissions", &RegularGroupData::RegularMissionsRow, Write::NotNull);
  f("currentMissionIndex", &RegularGroupData::CurrentMissionIndex);
}
void DynamicEnergyJourneyConfig::Describe(Fields<DynamicEnergyJourneyConfig>& f) {
  f("startTime", &DynamicEnergyJourneyConfig::StartTime);
  f("endTime", &DynamicEnergyJourneyConfig::EndTime);
  f("eventName", &DynamicEnergyJourneyConfig::JourneyEventName, Write::NotNull);
  // The limit is called energy in the JSON and progress in the code.
  f("maxEnergy", &DynamicEnergyJourneyConfig::JourneyMaxProgress);
  f("isActive", &DynamicEnergyJourneyConfig::Active);
  f("segmentedConfigHash", &DynamicEnergyJourneyConfig::SegmentedConfigHash, Write::NotNull);
}
void MissionsData::Describe(Fields<MissionsData>& f) {
  f("lastUpdateTimestamp", &MissionsData::LastUpdateTimestamp);
  // The three groups are separate members with numbered keys, not a list. A fourth group would
  // need its own member and its own line here.
  f("regularGroupData0", &MissionsData::RegularGroupData0, Write::NotNull);
  f("regularGroupData1", &MissionsData::RegularGroupData1, Write::NotNull);
  f("regularGroupData2", &MissionsData::RegularGroupData2, Write::NotNull);
  f("cachedDynamicEnergyJourneyConfig", &MissionsData::CachedDynamicEnergyJourneyConfig, Write::NotNull);
  f("isCollectionFlowInterrupted", &MissionsData::IsCollectionFlowInterrupted);
}
void MilestoneData::Describe(Fields<MilestoneData>& f) {
  f("isRegular", &MilestoneData::IsRegular);
  // The key is singular though the member is plural; the premium key follows the same pattern.
  f("rewardFreemium", &MilestoneData::RewardsFreemium, Write::NotNull);
  f("rewardPremium", &MilestoneData::RewardsPremium, Write::NotNull);
  f("target", &MilestoneData::Target);
  f("weight", &MilestoneData::Weight);
  f("IsFinal", &MilestoneData::IsFinal);
  f("StartTarget", &MilestoneData::StartTarget);
  f("SourceUUID", &MilestoneData::SourceUuid);
  // From here on the fields go through Memory and have no key: position, current progress, lock
  // state and reward lists. Code that uses them must fill them again after a milestone has been
  // read.
  f.Memory(&MilestoneData::Index);
  f.Memory(&MilestoneData::CurrentProgressValue);
  f.Memory(&MilestoneData::IsPremiumRewardLocked);
  f.Memory(&MilestoneData::FreemiumRewardsList);
  f.Memory(&MilestoneData::PremiumRewardsList);
}
void FarmerPassData::Describe(Fields<FarmerPassData>& f) {
  f("IsActive", &FarmerPassData::IsActive);
  f("ConfigName", &FarmerPassData::ConfigName, Write::NotNull);
  f("ConfigHash", &FarmerPassData::ConfigHash, Write::NotNull);
  f("StartTime", &FarmerPassData::StartTime);
  f("EndTime", &FarmerPassData::EndTime);
  // The plain key belongs to the freemium track, and the premium count has its own prefixed key.
  // Swapping them would mix up what the player has seen on either track.
  f("MissionPointsViewed", &FarmerPassData::MissionPointsViewedFreemium);
  f("PremiumMissionPointsViewed", &FarmerPassData::MissionPointsViewedPremium);
  f("MissionPointsBalance", &FarmerPassData::MissionPointsBalance);
  f("MilestonesData", &FarmerPassData::RegularMilestonesTrail, Write::NotNull);
  // DoorsData and DoorsTrail are two different fields with similar keys; the first fills
  // MysteryDoorsData and the second MysteryDoorsTrail.
  f("DoorsData", &FarmerPassData::MysteryDoorsData, Write::NotNull);
  f("DoorsTrail", &FarmerPassData::MysteryDoorsTrail, Write::NotNull);
  f("GoldenTicketAmount", &FarmerPassData::GoldenTicketAmount);
  // Uses NotZero where neighbouring fields use NotNull or no condition: a count of 0 is left out
  // of the written JSON, while a count of 2 is written.
  f("GoldenTicketsForNextPass", &FarmerPassData::GoldenTicketsForNextPass, Write::NotZero);
  f("GoldenTicketActive", &FarmerPassData::IsGoldenTrailActive);
  // The key says ticket and active, the member trail and valid; the golden track above has the
  // same split between key and member.
  f("IsPremiumTicketActive", &FarmerPassData::IsPremiumTrailValid);
  f("GoldenTicketTransactionTicket", &FarmerPassData::GoldenTicketTransactionTicket, Write::NotNull);
}

}  // namespace Common
