#pragma once

#include "common/player/configs/SegmentedConfig.h"
#include "events/pass/api/IMilestones.h"

namespace Features::Missions {

struct MilestoneDto {
  std::int32_t Target = 0;  ///< the balance that completes a regular milestone; the points that a door spans
  std::int32_t linearDoorTarget = 0;
  std::string TrailType;  ///< "PREMIUM"; anything else is the free side
  Common::NamedRewardMap RewardsDto;
  bool IsRegular = false;  ///< else it is the template of a door
  std::int32_t Weight = 0;
  std::string SourceUuid = Common::kEmptyGuid;
  bool IsFinal = false;

  bool IsPremium() const { return TrailType == "PREMIUM"; }
  static void Describe(Fields<MilestoneDto>& f);
};

/// One run of the farmer pass; another name is another pass.
struct MilestonesConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "farmer_pass_milestone";
  std::string ConfigName;
  std::vector<MilestoneDto> Milestones;
  static void Describe(Fields<MilestonesConfig>& f);
};

/// The premium side has at least as many regular milestones as the free one.
bool HasValidPremiumSide(const MilestonesConfig& config);
/// With the premium side its milestones make the trail, and those of equal targets also carry the free rewards.
MilestoneList CreateRegularMilestonesData(const MilestonesConfig& config, bool withPremium);
MilestoneList CreateDoorMilestonesData(const MilestonesConfig& config, bool withPremium);
/// The completed milestones and the one in progress stay; the new trail follows them.
void UpdateRegularMilestonesTrail(Common::FarmerPassData& pass, const MilestoneList& regularTrail);

}  // namespace Features::Missions
