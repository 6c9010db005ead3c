#pragma once
#include "base/Fields.h"
#include "common/player/world/CropType.h"

// The keys of a map's assets. The functions take the map's index; the keys count maps from 1.

namespace Features::Map::Data {

std::string GetMapLabel(int mapIndex);  ///< of everything that is downloaded for the map
std::string GetMapConfigKey(int mapIndex);
std::string GetMapPrefabKey(int mapIndex);
std::string GetMapViewKey(int mapIndex);
std::string GetMapScrollSplineKey(int mapIndex);
std::string GetCropsParticlesSpritesKey(int mapIndex);

/// The large picture of a crop's fruit: "map1_crop11_cropunlock".
std::string GetCropSpriteName(Common::CropType crop);
/// The same as the key that the sprite is loaded by.
std::string GetCropSpriteAddressablesName(Common::CropType crop);

struct CropParticlesSprites {
  std::vector<std::string> FruitSprites;  ///< keys of sprites; those of a map lie in one atlas
  static void Describe(Fields<CropParticlesSprites>& f);
};

/// The asset "CropsMap1ParticlesSprites": the fruit that flies when a map's crops are harvested.
struct MapCropsParticlesSprites {
  std::vector<Data::CropParticlesSprites> CropParticlesSprites;  ///< from the map's first crop on
  static void Describe(Fields<MapCropsParticlesSprites>& f);
};

}  // namespace Features::Map::Data
