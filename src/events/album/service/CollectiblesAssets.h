#pragma once
#include "assets/download/AssetsFacade.h"
#include "events/album/model/AlbumDataProvider.h"

namespace Features::Collectibles {

/// One of the bundles that the album needs, by its label.
class CollectiblesAssetsFacade : public Common::AssetsFacade {
 public:
  CollectiblesAssetsFacade(Ref<Common::IShadowPreloadAssetsController> downloads,
                           Ref<Common::IUserOnlineStatusProvider> online, std::string label)
      : AssetsFacade(std::move(downloads), std::move(online)), _label(std::move(label)) {}

  const std::string& Label() const { return _label; }

 private:
  bool ShouldPreloadAssets() const override { return false; }  // the preloader decides
  std::optional<std::string> FeatureAssetKey() const override { return _label; }

  std::string _label;
};

/// Brings the album's screens, and the pictures of the album that runs, onto the device.
class CollectiblesAssetsPreloader : public Object, public IDisposable {
 public:
  struct Needs {
    Ref<Common::IShadowPreloadAssetsController> Downloads;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Album::AlbumDataProvider> Album;
  };
  explicit CollectiblesAssetsPreloader(Needs needs) : _use(std::move(needs)) {}

  /// Looks at the album that runs now; the next one has pictures of its own.
  bool AreAllAssetsReady() const { return _isReady && _album == CurrentAlbum(); }
  void RequestPreloadAssets();
  Task<> WaitForAssetsPreloading(CancellationToken token);
  void Dispose() override;

 private:
  std::string CurrentAlbum() const;
  Task<> Preload(CancellationToken token);

  Needs _use;
  std::string _album;  // whose bundles _groups are
  std::vector<Ref<CollectiblesAssetsFacade>> _groups;
  CancellationSource _preload;
  bool _isReady = false;
  Event<> _becameReady;
};

}  // namespace Features::Collectibles
