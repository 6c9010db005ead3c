#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/Disposables.h"
#include "common/flags/FeatureProvider.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/time/ITimeService.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/service/DecoStoreAutoClaimService.h"
#include "farm/deco/service/DecoStoreService.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"

namespace Features::Deco {

/// Brings the assets of the stored collection to the device.
class DecoStoreAssetsPreloader : public Object {
 public:
  struct Needs {
    Ref<StoreStateRepository> State;
    Ref<DecoStoreAlerts> Alerts;
    Ref<Common::IShadowPreloadAssetsController> Downloads;
    Ref<Engine::Catalogue> Content;
  };
  explicit DecoStoreAssetsPreloader(Needs needs) : _use(std::move(needs)) {}

  /// All that the store can't do without.
  bool IsLoaded() const { return _isLoaded; }
  Task<> Preload(CancellationToken token);

 private:
  Task<bool> TryPreloadAsset(std::string name, CancellationToken token);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<DecoStoreAssetsPreloader>();
  bool _isLoaded = false;
  std::vector<bool> _reported;  ///< what the last attempt has loaded
};

/// Finds the event's status from the flag, the server and the assets, in this order, and asks the server again when the
/// event should be over.
class DecoStoreFeature : public Common::FeatureBase, public IDecoStoreFeature, public Common::ILiveEvent {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Lazy<Common::IFeatureProvider> Features;
    Ref<DecoCollectionAnalytics> Analytics;
    Ref<DecoStoreAssetsPreloader> Preloader;
    Ref<StoreStateRepository> State;
    Ref<DecoStoreAutoClaimService> AutoClaims;
    Ref<DecoStoreService> Service;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<Common::ITimeService> Time;
    Ref<Common::PlayerChange> PlayerChange;
  };
  explicit DecoStoreFeature(Needs needs) : FeatureBase(needs.Flags), _use(std::move(needs)) {}

  std::string GetName() const override;
  bool IsFeatureAvailable() const override;
  DecoStoreFeatureStatus Status() const override { return _status; }
  bool IsFeatureDependencyReady() const override;
  double GetTimeToEnd() const override;
  DecoStoreProgressInfo GetProgressInfo() const override;
  void SilentExchange() override { RunSilentExchange().Forget(); }
  void LookForNextRun() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  void OnDispose() override;
  void OnFeatureFlagChanging() override { UpdateState({}).Forget(); }

  Task<> UpdateState(CancellationToken token);
  void UpdateStatus(Common::DecoStoreStatus serviceStatus);
  void SetStatus(DecoStoreFeatureStatus status);
  Task<> CheckStoreEnd(CancellationToken token);
  Task<> RunSilentExchange();

  Needs _use;
  Ref<ILogger> _logger = GetLogger<DecoStoreFeature>();
  DecoStoreFeatureStatus _status = DecoStoreFeatureStatus::Disabled;
  CancellationSource _life, _end, _pass;
  CompositeDisposable _dependencies, _following;  // the latter while a pass has found an event
  bool _silentExchangeInProgress = false;
};

}  // namespace Features::Deco
