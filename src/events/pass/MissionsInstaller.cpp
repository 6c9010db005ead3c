#include "events/pass/MissionsInstaller.h"

#include "assets/features/FeatureSetup.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "events/pass/FarmerPassFacade.h"
#include "events/pass/MissionsBadgeController.h"
#include "events/pass/MissionsMilestonesService.h"
#include "events/pass/MissionsService.h"
#include "events/pass/map/MissionsOnMap.h"
#include "events/pass/popup/MissionsPopupInstaller.h"
#include "farm/season/api/IFarmProgressService.h"
#include "map/scene/api/MapEntry.h"

namespace Features::Missions {

using namespace Common;

namespace {

class CompleteFarmTasksMissionProgressHandler : public Object, public IFarmerPassInitializeStep {
 public:
  CompleteFarmTasksMissionProgressHandler(Ref<IMissionsDataUpdater> missions, Ref<Farm::IFarmProgressService> farm)
      : _missions(std::move(missions)), _farm(std::move(farm)) {}

  void Init() override {
    _tasks = _farm->TaskCompleted.Subscribe(
        this, [this] { _missions->TryToApplyMissionsProgress(MissionType::CompleteFarmTasks, kEmptyGuid, 1); });
  }
  void Dispose() override { _tasks.Dispose(); }

 private:
  Ref<IMissionsDataUpdater> _missions;
  Ref<Farm::IFarmProgressService> _farm;
  Subscription _tasks;
};

/// Downloads the popup in the background when the map is shown.
class MissionsAssetsPreload : public Controller<> {
 public:
  MissionsAssetsPreload(Ref<IFarmerPassFacade> pass, Ref<FarmerPassAssetsFacade> assets)
      : _pass(std::move(pass)), _assets(std::move(assets)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    if (_pass->IsReadyToUse()) _assets->TryRequestStartPreloadAssets();
    return {};
  }

 private:
  Ref<IFarmerPassFacade> _pass;
  Ref<FarmerPassAssetsFacade> _assets;
};

void InstallRules(Container& container) {
  container.Bind<MissionsService>()
      .As<IMissionsDataProvider, IMissionsDataUpdater, ILiveEvent>()
      .Joins<FarmerPassSteps>("MissionsService")
      .Single();
  container.Bind<MissionsConfigService>().Single();
  container.Bind<MissionsMilestonesService>().As<IMilestonesDataProvider, IMilestonesDataUpdater>().Single();
  container.Bind<FarmerPassConfigHandler>()
      .As<IFarmerPassConfigHandler, ILiveEvent>()
      .Joins<FarmerPassSteps>("FarmerPassConfigHandler")
      .Single();
  container.Bind<FarmerPassFacade>().As<IFarmerPassFacade>().Joins<GameServices>("FarmerPass").Single();
  container.Bind<SegmentedOptionProvider<MissionsConfig>>().As<IOptionsRegistrator>().Single();
  container.Bind<SegmentedOptionProvider<MilestonesConfig>>().As<IOptionsRegistrator>().Single();
  container.Bind<MissionNarrativeEnergyRewardsConversionHandler>().Single();
  container.Bind<CompleteFarmTasksMissionProgressHandler>().Joins<FarmerPassSteps>("CompleteFarmTasks").Single();
  container.Bind<FarmerPassNotifier>().Single();
  container.Bind<MissionsAnalyticsService>().Single();
}

}  // namespace

void InstallMissions(Container& container) {
  InstallRules(container);
  container.Bind<MissionsPopupService>().Single();
  container.Bind<MissionsShowProgressHandler>().Single();
  container.Bind<MissionsRecoveryHandler>().Single();
  container.Bind<MissionsShowPopupObserver>().Single();
  container.Bind<MissionsAutoShowPopupController>();
  container.Bind<MissionsRewardFormatConverterFacade>().Single();

  container.Bind<FarmerPassAssetsFacade>().As<IBootstrapInitialize>().Single();
  container.Bind<MissionsAssetsPreload>().Joins<Map::MapEntry>("MissionsAssetsPreload");
  AssetService::SetupDynamicFeature<DynamicPurchasePopupAssets>(container)
      .WithOfflineMode()
      .WithPreload(DynamicPurchasePopupAssets::kFeatureName)
      .DownloadAssetsOnLoad()
      .Install();

  BindBadgeController<MissionsBadgeController>(container, {{BadgeType::MissionsV4, BadgeRegion::MapBottom, 4},
                                                           {BadgeType::MissionsV4, BadgeRegion::GladeBottomLeft}});
  BindBadgeController<MissionsBadgeInMasterLeagueController>(
      container, {{BadgeType::MissionsInMasterLeagues, BadgeRegion::MasterLeagueMissions}});
  Engine::RegisterComponents<MissionsBadgeView, MissionsBadgeNotificationView, TrailTimerView>();

  InstallMissionsPopup(container);
  InstallMissionsOnMap(container);
}

}  // namespace Features::Missions
