#pragma once
#include "common/lifecycle/ILiveEvent.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/session/Session.h"
#include "events/album/service/CollectiblesAssets.h"
#include "events/album/service/CollectiblesService.h"

namespace Features::Collectibles {

/// The card album. It keeps what the device knows of it up to date: after the login, with each other user, with new
/// flags, when the device comes online and when the album is over. StateChanged is raised after each update.
class CollectiblesFeature : public Common::FeatureBase, public Common::ILiveEvent {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Album::AlbumDataProvider> Album;
    Ref<CollectiblesService> Service;
    Ref<CollectiblesAssetsPreloader> Assets;
    Ref<AlbumLevelPacksProvider> LevelPacks;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::PlayerChange> PlayerChange;
    Ref<Common::ILoginState> Login;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
  };
  explicit CollectiblesFeature(Needs needs) : FeatureBase(needs.Flags), _use(std::move(needs)) {}

  std::string GetName() const override;
  /// The flag is on, an album runs, and what is stored of it is complete.
  bool IsFeatureAvailable() const override;
  void LookForNextRun() override {
    if (IsFeatureFlagEnabled() && !_use.Album->IsAlbumActive()) Refresh();
  }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  void OnDispose() override;
  void Refresh() { Refresh(_running.Token()).Forget(); }
  Task<> Refresh(CancellationToken token);

  Needs _use;
  CancellationSource _running;
  std::vector<Subscription> _listening;
};

}  // namespace Features::Collectibles
