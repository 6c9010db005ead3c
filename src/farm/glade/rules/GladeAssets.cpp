/*
 * Works out which glade packages still have to be downloaded. The shared feature package is
 * checked first, then each map in turn, and what is absent is returned by asset name.
 */
#include "farm/glade/rules/GladeAssets.h"

#include "farm/glade/api/GladeLayout.h"
#include "map/scene/loading/MapAssets.h"

namespace Features::GoldenGlade {

// A map counts as downloaded only if its own asset and those of all its crops are there; the first
// gap ends the search.
static Task<bool> IsGladeMapDownloaded(Ref<Common::IAssetProvider> assets, int map, CancellationToken token) {
  if (!co_await Map::IsAssetDownloaded(assets, GetGladeMapAssetName(map), token)) co_return false;
  for (int crop = GetStartGladeCropIndex(map); crop <= GetEndGladeCropIndexFromAssets(map); ++crop) {
    if (!co_await Map::IsCropAssetDownloaded(assets, Common::CropType(crop), token)) co_return false;
  }
  co_return true;
}

Task<std::vector<Common::DownloadData>> GetAssetList(Ref<Common::IAssetProvider> assets, int latestMapIndex,
                                                     CancellationToken token) {
  using GladeAddressablesNames::GladeFeatureLabel;
  std::vector<Common::DownloadData> missing;
  if (!co_await Map::IsAssetDownloaded(assets, GladeFeatureLabel, token)) missing.emplace_back(GladeFeatureLabel);
  // The cap keeps a latest index beyond the last glade map from asking for maps that do not exist.
  for (int map = 0; map <= std::min(latestMapIndex, GetGladeMapIndexByCropIndex(MaxGladeCropIndex)); ++map) {
    // One absent crop asset lists the whole map, under the map's name: map 0 gives "Glade_1".
    if (!co_await IsGladeMapDownloaded(assets, map, token)) missing.emplace_back(GetGladeMapAssetName(map));
  }
  co_return missing;
}

}  // namespace Features::GoldenGlade
