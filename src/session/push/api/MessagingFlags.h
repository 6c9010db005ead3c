/*
 * Declares the feature flag for messaging, by number and text key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag Messaging{27, "brm-common.messaging-service-enabled"};
}  // namespace Common::FeaturesID
