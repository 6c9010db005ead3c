#pragma once
#include "assets/provider/IAssetProvider.h"
#include "engine/graphics/Sprite.h"
#include "map/harvest/HarvestTimers.h"

namespace Features::Harvest {

/// The crops that the map shows: those of the current map and of up to two before it.
struct ShownCrops {
  ShownCrops(const Common::ICropDataPart& crops, const Common::IUnmappedPlayerDataPart& player);

  int First;  ///< of the leftmost map
  int FirstOfMap, LastOfMap;
  int LastFinished;  ///< over all maps; below 0: none
  /// On a later map without earlier ones beside it, coins stand for what lies behind.
  bool HasOnlyCoins;
};

/// The crops from one to the other, both included.
std::vector<int> CropsBetween(int first, int last);
/// The small fruits of these crops, which lie in one atlas.
Task<std::vector<Engine::Sprite>> LoadCropFruits(Common::IAssetProvider& assets, std::vector<int> crops,
                                                 CancellationToken token);

}  // namespace Features::Harvest
