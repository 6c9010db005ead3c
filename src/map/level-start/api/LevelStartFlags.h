/*
 * Declares the switches of the level-start features, each with a number and a dotted key; `inline`
 * gives the program one object per flag.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag NewGamePriceModesOpening{9, "brm-common.new-game-modes-opening-enabled"};
inline const FeatureFlag LevelCostWithFreeRoundDiscountEnabled{
    10, "brm-common.level-cost-with-free-round-discount-enabled"};
inline const FeatureFlag PowerUpRecommendations{19, "brm-common.level-start-popup-recommendations-enabled"};
inline const FeatureFlag PowerUpFeature{20, "brm-common.power-ups-feature-enabled"};
}  // namespace Common::FeaturesID
