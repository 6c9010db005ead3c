#pragma once
#include "common/player/world/CropType.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Map::Data {

struct CropProperty {
  Common::CropType CropType{};
  std::int32_t CropExportIndex = -1;
  std::vector<Playfield::Data::LevelProperty> Levels;
  static void Describe(Fields<CropProperty>& f);
};

/// The deals of one map's levels, or of one glade's.
struct MapLevelData {
  std::vector<CropProperty> CropFields;  ///< from the map's first crop on
  static void Describe(Fields<MapLevelData>& f);
};

/// The asset "MapConfig_1".
struct MapConfigScriptableObject {
  Data::MapLevelData MapLevelData;
  static void Describe(Fields<MapConfigScriptableObject>& f);
};

}  // namespace Features::Map::Data
