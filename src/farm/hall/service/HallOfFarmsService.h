#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "farm/hall/api/HallOfFarmSnapshots.h"
#include "farm/hall/service/HallOfFarmsAnalytics.h"
#include "farm/season/api/IFarmService.h"
#include "session/login/api/ServicesStart.h"

namespace Features::HallOfFarms {

/// Whether there is a book at all, whether its assets have come, and which pictures have flown into it.
class HallOfFarmsService : public Object, public Common::IGameService {
 public:
  struct Needs {
    Ref<Common::IShadowPreloadAssetsController> Preloader;
    Ref<Engine::Catalogue> Content;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Farm::IFarmProgressService> Progress;
    Ref<Farm::IFarmService> Farm;
    Ref<Common::IRepository<Farm::FarmHistoryResponse>> History;
    Ref<HallOfFarmSnapshotRepository> Snapshots;
    Ref<HallOfFarmsAnalytics> Analytics;
  };
  explicit HallOfFarmsService(Needs needs) : _use(std::move(needs)) {}

  void Init() override;
  void Dispose() override;

  Event<> AssetsLoaded;   ///< after each successful preload, also when there was nothing left to download
  Event<> StatusChanged;  ///< the flag isn't what anybody last read
  Event<Farm::FarmStatus>& FarmUpdateStatus() { return _use.Farm->UpdateStatus; }
  Farm::FarmStatus FarmStatus() const { return _use.Farm->FarmStatus(); }
  /// Between seasons, for players who have built a farm before. Until the season's gems are exchanged the farm's own
  /// badge stands on the map, and the row has no room for both.
  bool HasMapBadge();
  /// Tells of the last preload that has ended.
  bool IsPreloadSuccessful() const { return _isPreloadSuccessful; }
  /// The flag alone, whatever the farm does.
  bool IsFeatureAvailable();

  bool IsSnapshotShowed(int season, int chapter, int recompletionLoopCount) const;
  void SetSnapshotShowed(int season, int chapter, int recompletionLoopCount);

 private:
  void UpdateFeatureFlag();
  void TryPreloadAssets();
  Task<> PreloadAssets();
  Task<bool> PreloadFeatureAssets();
  Task<bool> PreloadAssetsByLabel(std::string key);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<HallOfFarmsService>();
  bool _isPreloadSuccessful = false, _isFeatureFlagEnabled = false, _startedToLoadAssets = false;
  CancellationSource _cts;
  Subscription _featureUpdates, _onlineUpdates, _farmTasks;
};

}  // namespace Features::HallOfFarms
