/*
 * Defines the flags of personal offers and in-app messages, each a number with a key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag PersonalOffers{22, "brm-common.personal-offers-zeb"};
inline const FeatureFlag InApps{32, "brm-common.inapps-feature-enabled"};
}  // namespace Common::FeaturesID
