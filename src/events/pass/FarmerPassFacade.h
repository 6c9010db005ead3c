#pragma once

#include "base/JoinTable.h"
#include "common/player/repositories/SaveNotifier.h"
#include "events/pass/FarmerPassConfigHandler.h"
#include "session/login/api/ServicesStart.h"

namespace Features::Missions {

/// Switches the farmer pass with its flag, and reports every gain of mission points along the trail.
class FarmerPassFacade : public Object, public IFarmerPassFacade, public Common::IGameService {
 public:
  struct Needs {
    Ref<IMissionsDataProvider> Missions;
    Ref<IMissionsDataUpdater> MissionsUpdater;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<IMilestonesDataProvider> Trail;
    Ref<IMilestonesDataUpdater> TrailUpdater;
    Ref<IFarmerPassConfigHandler> Config;
    Ref<Common::IRepository<Common::FarmerPassData>> Pass;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<Common::ISegmentationProvider> Flags;
    Joined<FarmerPassSteps> Steps;
    Ref<FarmerPassAssetsFacade> Assets;
  };
  explicit FarmerPassFacade(Needs needs) : _use(std::move(needs)) {}

  void Init() override;
  void Dispose() override;

  void ClaimMissionsRewardsAndSaveProgress() override;
  bool IsMyTrailReady() override;
  bool IsReadyToUse() override;
  bool IsPremiumAvailable() override { return IsMyTrailReady() && _use.Trail->IsPremiumValid(); }

 private:
  void OnFeaturesUpdated();
  void Stop();
  void OnPassUpdated(const Common::RepositoryUpdateReason& reason);
  void ReportGain(int balanceBefore, int points, const std::string& source) const;

  Needs _use;
  std::vector<Ref<IFarmerPassInitializeStep>> _runningSteps;  // empty while the flag is off
  Subscription _flagUpdates, _passUpdates;
};

}  // namespace Features::Missions
