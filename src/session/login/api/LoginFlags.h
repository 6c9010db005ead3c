#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
// An inline constant, so the files that include it share one object.
inline const FeatureFlag InstallationTokenForLoginDisabled{51, "brm-common.installation-id-login-tarnu-disabled"};
}  // namespace Common::FeaturesID
