/*
 * Changes one mission in place and keeps no state of its own. Progress moves between a running
 * counter and one set aside, and undoing takes from the sum of both. Rewards flow one way: the
 * fetched map is filtered into the stored map, and the list is built from that. So a definition
 * has to be taken over before the mission's supportability is checked.
 */
#include "events/pass/MissionRules.h"

#include "common/finance/RewardConversion.h"
#include "common/texts/Versions.h"
#include "engine/device/Device.h"

namespace Features::Missions {

using namespace Common;

// Adds instead of overwriting: Progress 3 and StoredProgress 2 become 0 and 5.
void StoreProgress(RegularMissionDto& mission) { mission.StoredProgress += std::exchange(mission.Progress, 0); }

void ApplyProgress(RegularMissionDto& mission, int amount) {
  // Emptying StoredProgress keeps a second call from counting it again: 0 running, 5 stored and an
  // amount of 2 give 7.
  mission.Progress += std::exchange(mission.StoredProgress, 0) + amount;
}

void UndoProgress(RegularMissionDto& mission, int amount) {
  ApplyProgress(mission, -amount);
  // Undoing 10 of 7 would give -3, so the result stops at 0.
  mission.Progress = std::max<std::int64_t>(mission.Progress, 0);
  mission.LastDisplayedProgress = std::min(mission.LastDisplayedProgress, mission.Progress);
  if (mission.Progress < mission.MissionAmount) mission.Completed = false;
}

static NamedRewardMap FilterRewards(const NamedRewardMap& rewards, bool (*isWanted)(SkuId)) {
  NamedRewardMap wanted;
  for (auto& [key, reward] : rewards) {
    // A key that names no SkuId is dropped without an error.
    if (auto sku = FromText<SkuId>(key); sku && isWanted(*sku)) wanted[key] = reward;
  }
  return wanted;
}

RewardList GetKnownRewards(const NamedRewardMap& rewards) {
  return GetRewardsWithAmountList(FilterRewards(rewards, IsDefined));
}

void RebuildRewardsList(RegularMissionDto& mission) { mission.RewardsList = GetKnownRewards(mission.RewardsDto); }

void UpdateDefinition(RegularMissionDto& mission, const RegularMissionDto& fetched) {
  using M = RegularMissionDto;
  // Members left out, such as Progress and Completed, keep the player's values.
  auto copy = [&](auto... member) { ((mission.*member = fetched.*member), ...); };
  copy(&M::MissionType, &M::MissionAmount, &M::Scopes, &M::BoardId, &M::ConfigId, &M::IndexInGroup, &M::ConfigIndex,
       &M::DynamicEnergyIconUrl, &M::Id, &M::Name, &M::SegmentId, &M::AbTestGroup, &M::MinVersion, &M::MaxVersion,
       &M::RestartOnComplete, &M::CampaignGroupName, &M::Priority, &M::Rewards, &M::DynamicPopups, &M::GroupType);
  // Divides on every call, so fetched must still hold milliseconds.
  for (auto time : {&M::StartTime, &M::EndTime, &M::EndJoinTime}) mission.*time = fetched.*time / 1000;
  mission.RewardsDto = FilterRewards(fetched.RewardsDto, [](SkuId sku) {
    return sku == SkuId::MissionPoints || sku == SkuId::NarrativeEnergy || sku == SkuId::DiceQuestDice;
  });
  mission.WasResourcesRequested = false;
  RebuildRewardsList(mission);
}

std::string CheckSupportability(RegularMissionDto& mission) {
  auto& version = Engine::Device().Facts.ApplicationVersion;
  std::string message;
  // Both bounds are excluded, so the order of the enum matters.
  if (mission.MissionType <= MissionType::Unknown || mission.MissionType >= MissionType::FrogLevels) {
    message = "unknown type " + ToText(mission.MissionType);
  } else if (mission.RewardsDto.empty()) {
    message = "no known rewards";
  } else if (!VersionUtils::CheckVersion(version, mission.MinVersion, mission.MaxVersion)) {
    message = "wrong version " + version + ", min=" + mission.MinVersion + ", max=" + mission.MaxVersion;
  }
  // An amount of zero or less bars the mission too, but leaves the message empty.
  mission.IsSupported = message.empty() && mission.MissionAmount > 0;
  if (mission.IsSupported) mission.WasUnsupportedEventSend = false;  // a later failure is reported again
  return message;
}

}  // namespace Features::Missions
