#include "events/pass/MilestonesConfig.h"

#include <algorithm>

namespace Features::Missions {

using Common::MilestoneData;

void MilestoneDto::Describe(Fields<MilestoneDto>& f) {
  f("target", &MilestoneDto::Target);
  f("linearDoorTarget", &MilestoneDto::linearDoorTarget);
  f("trailType", &MilestoneDto::TrailType);
  f("rewards", &MilestoneDto::RewardsDto);
  f("isRegular", &MilestoneDto::IsRegular);
  f("weight", &MilestoneDto::Weight);
  f("source_uuid", &MilestoneDto::SourceUuid);
  f("isFinal", &MilestoneDto::IsFinal);
}

void MilestonesConfig::Describe(Fields<MilestonesConfig>& f) {
  f("configName", &MilestonesConfig::ConfigName);
  f("milestones", &MilestonesConfig::Milestones);
}

/// Regular entries by their targets, doors by their weights.
static std::vector<MilestoneDto> EntriesOf(const MilestonesConfig& config, bool isRegular, bool isPremium) {
  std::vector<MilestoneDto> entries;
  auto order = isRegular ? &MilestoneDto::Target : &MilestoneDto::Weight;
  for (auto& entry : config.Milestones) {
    if (entry.IsRegular != isRegular || entry.IsPremium() != isPremium) continue;
    entries.insert(std::ranges::upper_bound(entries, entry.*order, {}, order), entry);  // equal ones keep their order
  }
  return entries;
}

static MilestoneList CreateMilestones(const MilestonesConfig& config, bool isRegular, bool withPremium) {
  MilestoneList milestones;
  for (auto& entry : EntriesOf(config, isRegular, withPremium)) {
    auto& milestone = *milestones.emplace_back(std::make_shared<MilestoneData>());
    milestone.IsRegular = isRegular;
    milestone.Target = entry.Target;
    milestone.SourceUuid = entry.SourceUuid;
    milestone.Weight = isRegular ? 0 : entry.Weight;
    (withPremium ? milestone.RewardsPremium : milestone.RewardsFreemium) = entry.RewardsDto;
  }
  if (!withPremium) return milestones;

  auto withoutTwin = milestones;
  for (auto& entry : EntriesOf(config, isRegular, false)) {
    auto twin = std::ranges::find(withoutTwin, entry.Target, &MilestoneData::Target);
    if (twin == withoutTwin.end()) continue;
    (*twin)->RewardsFreemium = entry.RewardsDto;
    withoutTwin.erase(twin);
  }
  return milestones;
}

static void Chain(const MilestoneList& trail) {
  for (int start = 0; auto& milestone : trail) {
    milestone->StartTarget = std::exchange(start, milestone->Target);
    milestone->IsFinal = milestone == trail.back();
  }
}

bool HasValidPremiumSide(const MilestonesConfig& config) {
  return EntriesOf(config, true, true).size() >= EntriesOf(config, true, false).size();
}

MilestoneList CreateRegularMilestonesData(const MilestonesConfig& config, bool withPremium) {
  auto trail = CreateMilestones(config, true, withPremium);
  Chain(trail);
  return trail;
}

MilestoneList CreateDoorMilestonesData(const MilestonesConfig& config, bool withPremium) {
  auto doors = CreateMilestones(config, false, withPremium);
  std::erase_if(doors, [](auto& door) { return door->Target <= 0; });  // no number of them would reach a balance
  return doors;
}

void UpdateRegularMilestonesTrail(Common::FarmerPassData& pass, const MilestoneList& regularTrail) {
  auto& trail = pass.RegularMilestonesTrail;
  auto inProgress = std::ranges::find_if(trail, [&](auto& each) { return each->Target > pass.MissionPointsBalance; });
  if (inProgress == trail.end() && !trail.empty()) return;
  if (inProgress != trail.end()) trail.erase(inProgress + 1, trail.end());
  int threshold = trail.empty() ? 0 : trail.back()->Target;
  std::ranges::copy_if(regularTrail, std::back_inserter(trail), [&](auto& each) { return each->Target > threshold; });
  Chain(trail);
  pass.MysteryDoorsTrail.clear();  // doors that were only looked at began at the former end
}

}  // namespace Features::Missions
