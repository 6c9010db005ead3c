#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/player/world/CropType.h"
#include "engine/graphics/Sprite.h"
#include "map/level-start/api/ICostOptionProvider.h"

// Whether a map, or a crop's picture, is on the device.

namespace Features::Map {

Task<bool> IsAssetDownloaded(Ref<Common::IAssetProvider> assets, std::string assetName, CancellationToken token);
Task<bool> IsMapDownloaded(Ref<Common::IAssetProvider> assets, int mapIndex, CancellationToken token);
Task<bool> IsCropAssetDownloaded(Ref<Common::IAssetProvider> assets, Common::CropType crop, CancellationToken token);
Task<Engine::Sprite> LoadCropFruitSprite(Common::IAssetProvider& assets, Common::CropType crop,
                                         CancellationToken token);

class MapLoadedResourcesValidator : public Object {
 public:
  using Costs = LevelCost::ICostOptionProvider<LevelCost::ProgressLevelsCostConfig>;
  MapLoadedResourcesValidator(Ref<Common::IAssetProvider> assets, Ref<Costs> costs)
      : _assets(std::move(assets)), _costs(std::move(costs)) {}

  /// The map's assets or its level costs are not on the device.
  Task<bool> NeedToLoadResourcesForMap(int mapIndex);

 private:
  Ref<Common::IAssetProvider> _assets;
  Ref<Costs> _costs;
};

}  // namespace Features::Map
