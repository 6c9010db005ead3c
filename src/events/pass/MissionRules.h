#pragma once

#include "events/pass/api/IMissions.h"

// What can be said of, and done to, one mission.

namespace Features::Missions {

/// Sets the progress aside for a level. What a level without an end has left there stays.
void StoreProgress(Common::RegularMissionDto& mission);
/// What was set aside comes back first.
void ApplyProgress(Common::RegularMissionDto& mission, int amount);
void UndoProgress(Common::RegularMissionDto& mission, int amount);

/// Takes over the definition of the server's copy, with times in seconds and the rewards that missions may have. The
/// player's state stays.
void UpdateDefinition(Common::RegularMissionDto& mission, const Common::RegularMissionDto& fetched);
/// Sets IsSupported. Gives the reason against it, if there is one to tell.
std::string CheckSupportability(Common::RegularMissionDto& mission);
/// Makes the list of rewards anew of the stored map, which undoes conversions.
void RebuildRewardsList(Common::RegularMissionDto& mission);

/// The rewards of a map, without those that this version of the game doesn't know.
Common::RewardList GetKnownRewards(const Common::NamedRewardMap& rewards);

}  // namespace Features::Missions
