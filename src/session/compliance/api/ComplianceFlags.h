/*
 * Declares the flag that ConsentService checks before showing the consent popup.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag ConsentPopup{24, "brm-common.consent-popup-feature-enabled"};
}  // namespace Common::FeaturesID
