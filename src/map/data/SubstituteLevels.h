#pragma once
#include <filesystem>

#include "common/player/world/MainMapLevelNumber.h"
#include "map/data/MapLevelData.h"

// For end-to-end test runs: files that take the place of levels. The game's own loading never reads them.

namespace Features::Map::Data {

/// Gives each level of this map that has a file "SubstituteLevelProperty_12.json" in the folder the level in that file.
/// Fails when such a file's name has no number, or its text is no level.
void TryApplyEndToEndTestLevelProperties(const std::filesystem::path& folder, int mapIndex,
                                         const Ref<MapLevelData>& levels);

}  // namespace Features::Map::Data
