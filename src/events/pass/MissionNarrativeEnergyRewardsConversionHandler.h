#pragma once

#include "base/Container.h"
#include "common/finance/FeatureGoods.h"
#include "events/narrative/api/INarrativeForMissions.h"
#include "events/pass/api/IMissions.h"

namespace Features::Missions {

/// Turns the narrative energy that the story puzzle can't take into mission points. Only a mission's list of rewards
/// changes; its stored map stays, so RebuildRewardsList undoes it.
class MissionNarrativeEnergyRewardsConversionHandler : public Object {
 public:
  MissionNarrativeEnergyRewardsConversionHandler(Ref<Common::INarrativeEnergy> energy,
                                                 Optional<Narrative::INarrativeForMissions> narrative)
      : _energy(std::move(energy)), _narrative(std::move(narrative)) {}

  /// Settles how much has to go: that of the next missions goes first.
  void CalculateNarrativeRewardsToRemove(const MissionList& active, const MissionList& next);
  void ProcessNarrativeRewards(Common::RegularMissionDto& mission, bool isActive);

 private:
  Ref<Common::INarrativeEnergy> _energy;
  Ref<Narrative::INarrativeForMissions> _narrative;
  int _puzzlesToRemoveInNextMissions = 0, _puzzlesToRemoveInActiveMissions = 0;
};

}  // namespace Features::Missions
