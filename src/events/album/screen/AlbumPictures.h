#pragma once
#include <vector>

#include "assets/provider/IAssetProvider.h"
#include "events/album/screen/AlbumInnerPageViews.h"

namespace Features::Collectibles::Album {

// All pictures are loaded at once. One that is missing is logged, and a plain one takes its place. They stay loaded as
// long as the provider.
Task<std::vector<AlbumSetViewData>> LoadSets(Common::IAssetProvider& assets, std::vector<AlbumSetData> sets,
                                             CancellationToken token);
Task<std::vector<AlbumCardViewData>> LoadCards(Common::IAssetProvider& assets, std::vector<AlbumCardData> cards,
                                               CancellationToken token);

}  // namespace Features::Collectibles::Album
