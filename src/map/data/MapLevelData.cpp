/*
 * Binds the field names of a stored map configuration to the members that hold its crops and their
 * levels.
 */
#include "map/data/MapLevelData.h"

namespace Features::Map::Data {

void CropProperty::Describe(Fields<CropProperty>& f) {
  f("CropType", &CropProperty::CropType);
  f("CropExportIndex", &CropProperty::CropExportIndex);
  f("Levels", &CropProperty::Levels);
}

void MapLevelData::Describe(Fields<MapLevelData>& f) { f("CropFields", &MapLevelData::CropFields); }

void MapConfigScriptableObject::Describe(Fields<MapConfigScriptableObject>& f) {
  // This key begins with a small letter, unlike its member.
  f("mapLevelData", &MapConfigScriptableObject::MapLevelData);
}

}  // namespace Features::Map::Data
