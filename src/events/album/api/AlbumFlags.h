/*
 * Declares the album's feature flags, each with a number and a text key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag CollectiblesAlbum{59, "brm-common.album-enabled"};
inline const FeatureFlag CollectiblesAlbumLevelPacks{60, "brm-common.album-getting-pack-in-level-enabled"};
}  // namespace Common::FeaturesID
