#include "events/album/service/CollectiblesFeature.h"

#include "events/album/api/AlbumFlags.h"

namespace Features::Collectibles {

std::string CollectiblesFeature::GetName() const { return std::string(Common::FeaturesID::CollectiblesAlbum); }

bool CollectiblesFeature::IsFeatureAvailable() const {
  return IsFeatureFlagEnabled() && _use.Album->IsAlbumActive() && _use.Album->IsAlbumCacheValid();
}

/// The start of the services doesn't wait for the album.
Task<> CollectiblesFeature::OnInitialize(CancellationToken) {
  _running = {};
  _listening.push_back(_use.Online->StatusChanged.Subscribe(this, [this](bool isOnline) {
    if (isOnline) Refresh();
  }));
  _listening.push_back(_use.PlayerChange->Happened.Subscribe(this, [this] {
    std::exchange(_running, {}).Cancel();
    Refresh();
  }));
  _listening.push_back(SegmentationProvider->OnUpdateFeatures.Subscribe(this, [this] { Refresh(); }));
  _listening.push_back(_use.LevelPacks->OnConfigurationChanged([this] {
    if (IsFeatureFlagEnabled()) _use.Service->UpdatePacksState(_running.Token()).Forget();
  }));
  Refresh();
  return {};
}

void CollectiblesFeature::OnDispose() {
  _running.Cancel();
  _listening.clear();
}

Task<> CollectiblesFeature::Refresh(CancellationToken token) {
  while (!_use.Login->IsLoggedIn()) co_await NextFrame(token);
  _use.Service->HandOverTo(_use.Device->Get()->UserID);
  if (IsFeatureFlagEnabled()) {
    co_await _use.Service->UpdateAlbumState(token);
    co_await _use.Service->UpdatePacksState(token);
  }
  token.ThrowIfCancelled();
  if (IsFeatureAvailable()) _use.Assets->RequestPreloadAssets();
  StateChanged();
}

}  // namespace Features::Collectibles
