#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/Disposables.h"
#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/player/repositories/PlayerChange.h"
#include "farm/season/api/GemsAccumulation.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/api/IFarmService.h"

namespace Features::Farm {

/// An update finds the status from the flags, the season, the loot configuration and the season's assets, in this
/// order. Only the newest update counts; the former status stays while the server is asked.
class FarmService : public Object, public IFarmService, public IDisposable, public Common::ILiveEvent {
 public:
  struct Needs {
    Ref<SeasonProgressRepository> Stored;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<IFarmProgressService> Progress;
    Ref<Common::PlayerChange> PlayerChange;
    Ref<GemsAccumulation::IGemsAccumulationConfigService> Loot;
    Ref<Common::IShadowPreloadAssetsController> Downloads;
    Ref<Engine::Catalogue> Content;
    Ref<IFarmAnalytics> Analytics;
    Ref<IFarmAlerts> Alerts;
  };
  explicit FarmService(Needs needs) : _use(std::move(needs)) {}

  Farm::FarmStatus FarmStatus() const override { return _farmStatus; }
  bool AreGemsAvailable() const override {
    return _isFeatureFlagEnable && _isSeasonStatusValid && _use.Loot->IsValid();
  }
  bool IsLootCardsAvailable(Common::GameLevelType gameLevelType, const Common::ICropDataPart& cropDataPart,
                            const Common::IUnmappedPlayerDataPart& playerData) const override;
  void Init() override;
  void TriggerUpdateFarmStatusByUserAction() override;
  void TriggerUpdateFarmStatusByResponseFromServerInCache() override;
  void Dispose() override;
  void LookForNextRun() override;

 private:
  static constexpr int DownloadFarmAssetsRetryCount = 2;  // attempts in all

  void Restart();
  void StartUnlessRunning();
  void DropUpdate();
  Task<> RunUpdate(CancellationToken token);
  Task<Farm::FarmStatus> FindStatus(CancellationToken token);
  /// The status of a season that doesn't run; none for one that does.
  std::optional<Farm::FarmStatus> TakeSeason(const Ref<SeasonProgress>& season);
  void ForgetSeason();
  Task<bool> TryLoadAssets(int seasonId, CancellationToken token);
  Task<> WaitForSeasonEnd(CancellationToken token);
  void SetStatus(Farm::FarmStatus status);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<FarmService>();
  Farm::FarmStatus _farmStatus = Farm::FarmStatus::Disable;
  bool _isFeatureFlagEnable = false, _isSeasonStatusValid = false;
  std::optional<CancellationSource> _update;  // while one runs
  CancellationSource _seasonEnd;
  CompositeDisposable _subscriptions;
};

}  // namespace Features::Farm
