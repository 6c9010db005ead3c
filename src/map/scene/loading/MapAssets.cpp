/*
 * Answers whether something is on the device by asking the asset provider how much of it is still
 * to be downloaded: a size of 0 means that nothing is left to fetch. The checks for a map and for
 * a crop only turn their argument into a key and hand it to the shared check. The validator joins
 * the map's check with a look at the level costs.
 */
#include "map/scene/loading/MapAssets.h"

#include "map/data/MapAssetKeys.h"

namespace Features::Map {

Task<bool> IsAssetDownloaded(Ref<Common::IAssetProvider> assets, std::string assetName, CancellationToken token) {
  std::vector keys{std::move(assetName)};
  co_return co_await assets->GetAssetsDownloadSize(token, keys) == 0;
}

Task<bool> IsMapDownloaded(Ref<Common::IAssetProvider> assets, int mapIndex, CancellationToken token) {
  return IsAssetDownloaded(std::move(assets), Data::GetMapLabel(mapIndex), std::move(token));
}

Task<bool> IsCropAssetDownloaded(Ref<Common::IAssetProvider> assets, Common::CropType crop, CancellationToken token) {
  return IsAssetDownloaded(std::move(assets), Data::GetCropSpriteAddressablesName(crop), std::move(token));
}

Task<Engine::Sprite> LoadCropFruitSprite(Common::IAssetProvider& assets, Common::CropType crop,
                                         CancellationToken token) {
  return assets.LoadAsync<Engine::Sprite>(Data::GetCropSpriteAddressablesName(crop), std::move(token));
}

Task<bool> MapLoadedResourcesValidator::NeedToLoadResourcesForMap(int mapIndex) {
  bool isDownloaded = co_await IsMapDownloaded(_assets, mapIndex, {});
  // Either gap is enough: a map whose assets are here but whose index has no entry in
  // ProgressLevelCosts still has to be loaded.
  co_return !isDownloaded || !_costs->Config().ProgressLevelCosts.Contains(mapIndex);
}

}  // namespace Features::Map
