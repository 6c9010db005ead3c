/*
 * Builds the names by which a map's assets are found, and binds the stored fields of the harvest
 * sprites to their members. The map's number comes from one helper, so that index 0 becomes 1 in
 * every key.
 */
#include "map/data/MapAssetKeys.h"

#include "common/player/world/MapIndex.h"

namespace Features::Map::Data {

static std::string NumberOf(int mapIndex) { return std::to_string(mapIndex + 1); }

std::string GetMapLabel(int mapIndex) { return "Map_" + NumberOf(mapIndex); }
std::string GetMapConfigKey(int mapIndex) { return "MapConfig_" + NumberOf(mapIndex); }
std::string GetMapPrefabKey(int mapIndex) { return "MapPrefab_" + NumberOf(mapIndex); }
std::string GetMapViewKey(int mapIndex) { return "MapView_" + NumberOf(mapIndex); }
std::string GetMapScrollSplineKey(int mapIndex) { return "MapScrollSpline_" + NumberOf(mapIndex); }
std::string GetCropsParticlesSpritesKey(int mapIndex) { return "CropsMap" + NumberOf(mapIndex) + "ParticlesSprites"; }

std::string GetCropSpriteName(Common::CropType crop) {
  // The fourth crop of the map with index 1 has place 3 and gives map2_crop4_cropunlock.
  int map = Common::GetMapIndexByCropIndex(int(crop));
  int place = int(crop) - Common::GetStartCropIndex(Common::MapIndex(map));
  return "map" + NumberOf(map) + "_crop" + std::to_string(place + 1) + "_cropunlock";
}

std::string GetCropSpriteAddressablesName(Common::CropType crop) {
  auto name = GetCropSpriteName(crop);
  // The sprite's name stands in brackets after the asset's, and both are the same:
  // map2_crop4_cropunlock[map2_crop4_cropunlock].
  return name + "[" + name + "]";
}

void CropParticlesSprites::Describe(Fields<CropParticlesSprites>& f) {
  f("_fruitSprites", &CropParticlesSprites::FruitSprites);
}

void MapCropsParticlesSprites::Describe(Fields<MapCropsParticlesSprites>& f) {
  f("CropParticlesSprites", &MapCropsParticlesSprites::CropParticlesSprites);
}

}  // namespace Features::Map::Data
