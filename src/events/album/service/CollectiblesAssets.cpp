#include "events/album/service/CollectiblesAssets.h"

#include "base/NextOf.h"
#include "base/WhenAll.h"

namespace Features::Collectibles {

std::string CollectiblesAssetsPreloader::CurrentAlbum() const {
  auto album = _use.Album->GetAlbumData();
  return album ? album->ConfigId : std::string();
}

void CollectiblesAssetsPreloader::RequestPreloadAssets() {
  if (AreAllAssetsReady()) return;
  std::exchange(_preload, {}).Cancel();
  Preload(_preload.Token()).Forget();
}

Task<> CollectiblesAssetsPreloader::Preload(CancellationToken token) {
  if (auto album = CurrentAlbum(); _groups.empty() || _album != album) {
    Dispose();
    _album = album;
    for (auto& label : {std::string("Collectibles_Feature"), std::string("Collectibles_Badge"),
                        std::string("Collectibles_InfoPopup"), "Collectibles_" + album + "_Data"}) {
      _groups.push_back(std::make_shared<CollectiblesAssetsFacade>(_use.Downloads, _use.Online, label));
    }
    _preload = {};
    token = _preload.Token();
  }
  std::vector<Task<>> former;  // downloads that the last request has begun; while they run no other begins
  for (auto& group : _groups) former.push_back(_use.Downloads->WaitForPreloadComplete(group->Label()));
  co_await WhenAll(std::move(former));
  token.ThrowIfCancelled();
  std::vector<Task<>> checks;
  for (auto& group : _groups) checks.push_back(group->Initialize());
  co_await WhenAll(std::move(checks));
  token.ThrowIfCancelled();
  std::vector<Task<bool>> loads;
  for (auto& group : _groups) loads.push_back(group->TryPreloadAssets(token));
  auto areReady = co_await WhenAll(std::move(loads));
  token.ThrowIfCancelled();
  _isReady = !std::ranges::count(areReady, false);
  GetLogger("Collectibles")
      ->Information(std::string("Collectibles assets preloading finished. Are all assets ready: ") +
                    (_isReady ? "yes" : "no"));
  if (_isReady) _becameReady();
}

Task<> CollectiblesAssetsPreloader::WaitForAssetsPreloading(CancellationToken token) {
  if (AreAllAssetsReady()) co_return;
  auto ready = NextOf(_becameReady, token);
  if (std::ranges::none_of(_groups, &CollectiblesAssetsFacade::IsAssetsPreloadInProgress)) RequestPreloadAssets();
  co_await std::move(ready);
}

void CollectiblesAssetsPreloader::Dispose() {
  _preload.Cancel();
  for (auto& group : std::exchange(_groups, {})) group->Dispose();
  _isReady = false;
}

}  // namespace Features::Collectibles
