/*
 * Names the retention features' switches, each a number paired with a dotted key; being inline,
 * they are one object each program-wide.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag RateUs{6, "brm-common.rate-us-feature-enabled"};
inline const FeatureFlag ZezozIzeOnlineOnly{8, "brm-common.zezoz-ize-online-only-feature-enable"};
inline const FeatureFlag WhatsNew{38, "brm-common.whats-new-enabled"};
inline const FeatureFlag RecognitionEnabled{49, "brm-common.recognition-feature-enabled"};
}  // namespace Common::FeaturesID
