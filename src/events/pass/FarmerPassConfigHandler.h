#pragma once

#include "common/finance/FinanceProcessor.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/options/Options.h"
#include "events/pass/FarmerPassAssets.h"
#include "events/pass/FarmerPassSteps.h"
#include "events/pass/MilestonesConfig.h"
#include "events/pass/MissionsAnalyticsService.h"
#include "events/pass/api/IFarmerPassFacade.h"

namespace Features::Missions {

/// Starts, rebuilds and ends the stored pass as its configuration comes, changes and goes.
class FarmerPassConfigHandler : public Object,
                                public IFarmerPassConfigHandler,
                                public IFarmerPassInitializeStep,
                                public Common::ILiveEvent {
 public:
  struct Needs {
    Ref<Common::IOptionsMonitor<MilestonesConfig>> Config;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::IRepository<Common::FarmerPassData>> Pass;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<Common::ITimeService> Time;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<IMilestonesDataProvider> Trail;
    Ref<IMilestonesDataUpdater> TrailUpdater;
    Ref<FarmerPassAssetsFacade> Assets;
    Ref<FarmerPassNotifier> Notifier;
  };
  explicit FarmerPassConfigHandler(Needs needs) : _use(std::move(needs)) {}

  void Init() override;
  void Dispose() override { _subscriptions.clear(); }
  void LookForNextRun() override;
  void SetConfigurationUpdateRestrictionTo(bool isRestricted) override;
  double GetTimeToEnd() const override { return Pass()->EndTime - _use.Time->GetCurrentTime(); }

 private:
  Ref<Common::FarmerPassData> Pass() const;
  void ApplyConfig();
  void OnTick();
  /// A device's own clock may be wrong by days, and must not cost the player a pass.
  bool MayStop() const { return !_isConfigUpdateRestricted && _use.Time->IsTimeSynchronizedWithServer(); }
  /// Whether the trail has its premium side.
  bool CacheConfig(const MilestonesConfig& config, Common::FarmerPassData& pass) const;
  void StartPass(const MilestonesConfig& config) const;
  void UpdatePass(const MilestonesConfig& config) const;
  void StopPass() const;

  Needs _use;
  bool _isConfigUpdateRestricted = false;
  std::optional<std::string> _configuredUser;  // whose configuration was applied last
  std::vector<Subscription> _subscriptions;
};

/// The stored pass, or an empty one where the player has none yet.
Ref<Common::FarmerPassData> PassOrEmpty(Common::IRepository<Common::FarmerPassData>& repository);

}  // namespace Features::Missions
