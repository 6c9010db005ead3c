#include "events/album/screen/AlbumPictures.h"

#include "base/Log.h"
#include "base/WhenAll.h"

namespace Features::Collectibles::Album {

static Task<Engine::Sprite> LoadPicture(Common::IAssetProvider& assets, std::string key, std::string defaultKey,
                                        CancellationToken token) {
  try {
    co_return co_await assets.LoadAsync<Engine::Sprite>(key, token);
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    GetLogger("Collectibles")
        ->Warning("Failed to load the album's picture " + key + ". The default one is shown.",
                  std::current_exception());
  }
  co_return co_await assets.LoadAsync<Engine::Sprite>(defaultKey, token);
}

/// A set's picture is the sprite of the atlas that bears its name.
static std::string SetPictureKey(const std::string& name) { return name + "[" + name + "]"; }

Task<std::vector<AlbumSetViewData>> LoadSets(Common::IAssetProvider& assets, std::vector<AlbumSetData> sets,
                                             CancellationToken token) {
  std::vector<Task<Engine::Sprite>> loads;
  for (auto& set : sets)
    loads.push_back(LoadPicture(assets, SetPictureKey(set.ConfigId), SetPictureKey("Collectibles_DefaultSet"), token));
  auto pictures = co_await WhenAll(std::move(loads));
  std::vector<AlbumSetViewData> views;
  for (size_t i = 0; i < sets.size(); ++i) views.push_back({std::move(sets[i]), pictures[i]});
  co_return views;
}

Task<std::vector<AlbumCardViewData>> LoadCards(Common::IAssetProvider& assets, std::vector<AlbumCardData> cards,
                                               CancellationToken token) {
  std::vector<Task<Engine::Sprite>> loads;
  for (auto& card : cards)
    loads.push_back(LoadPicture(assets, card.ConfigId, SetPictureKey("Collectibles_DefaultItem"), token));
  auto pictures = co_await WhenAll(std::move(loads));
  std::vector<AlbumCardViewData> views;
  for (size_t i = 0; i < cards.size(); ++i) views.push_back({std::move(cards[i]), pictures[i]});
  co_return views;
}

}  // namespace Features::Collectibles::Album
