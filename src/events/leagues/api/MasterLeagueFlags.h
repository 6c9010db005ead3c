/*
 * Defines the leagues' flags, each of which pairs a number with a string key, for the leagues
 * themselves and two additions.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag MasterLeagues{44, "brm-common.masterleagues-feature-enabled"};
inline const FeatureFlag MastersLeaguePowerUps{45, "brm-common.client-masters-league-power-ups-enabled"};
inline const FeatureFlag LuckyWheelInMasterLeague{46, "brm-common.lucky-wheel-in-masters-league-feature-enabled"};
}  // namespace Common::FeaturesID
