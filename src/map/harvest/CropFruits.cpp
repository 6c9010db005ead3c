#include "map/harvest/CropFruits.h"

#include "common/player/queries/CropQueries.h"
#include "map/data/MapAssetKeys.h"

namespace Features::Harvest {

ShownCrops::ShownCrops(const Common::ICropDataPart& crops, const Common::IUnmappedPlayerDataPart& player) {
  int map = int(player.MapIndex), earlierMaps = Common::GetLeftMapsToShowCount(crops, player);
  First = Common::GetStartCropIndex(Common::MapIndex(map - earlierMaps));
  FirstOfMap = Common::GetStartCropIndex(Common::MapIndex(map));
  LastOfMap = Common::GetEndCropIndexFromAssets(Common::MapIndex(map));
  LastFinished = Common::GetLatestLevelIndex(crops, player).CropIndex - 1;
  HasOnlyCoins = map != 0 && earlierMaps < 1;
}

std::vector<int> CropsBetween(int first, int last) {
  std::vector<int> crops;
  for (int crop = first; crop <= last; ++crop) crops.push_back(crop);
  return crops;
}

Task<std::vector<Engine::Sprite>> LoadCropFruits(Common::IAssetProvider& assets, std::vector<int> crops,
                                                 CancellationToken token) {
  std::vector<std::string> keys;
  for (int crop : crops) {
    int map = Common::GetMapIndexByCropIndex(crop);
    auto key = Map::Data::GetCropsParticlesSpritesKey(map);
    auto ofMap = co_await assets.LoadAsync<Map::Data::MapCropsParticlesSprites>(key, token);
    token.ThrowIfCancelled();
    auto& fruits = ofMap->CropParticlesSprites.at(size_t(crop - Common::GetStartCropIndex(Common::MapIndex(map))));
    keys.insert(keys.end(), fruits.FruitSprites.begin(), fruits.FruitSprites.end());
  }
  co_return co_await assets.LoadAsync<Engine::Sprite>(std::move(keys), token);
}

}  // namespace Features::Harvest
