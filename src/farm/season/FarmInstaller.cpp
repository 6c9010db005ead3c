/*
 * Registers the seasonal farm in the container: its services, repositories, gem accumulation and,
 * through InstallFarmScreens, its screens. Other code asks for most of these by interface, so the
 * types given to As are what the rest of the program depends on. Nothing is computed here.
 */
#include "farm/season/FarmInstaller.h"

#include "common/flags/Feature.h"
#include "common/player/repositories/RecordOfUser.h"
#include "farm/season/FarmScreensInstaller.h"
#include "farm/season/gems/GemsServices.h"
#include "farm/season/gems/MapGemsMeter.h"
#include "farm/season/service/FarmFeature.h"
#include "farm/season/service/FarmProgressService.h"
#include "farm/season/service/FarmReports.h"
#include "farm/season/service/FarmRepositories.h"
#include "farm/season/service/FarmService.h"
#include "map/scene/api/MapEntry.h"

namespace Features::Farm {

using Common::IRepository;

// The three option providers are bound to the same interface, IOptionsRegistrator, so none of them
// can be told apart by it alone.
static void InstallGemsAccumulation(Container& container) {
  using namespace GemsAccumulation;
  using Common::IOptionsRegistrator, Common::SegmentedOptionProvider;
  container.Bind<SegmentedOptionProvider<MyFarmLootRawConfig>>().As<IOptionsRegistrator>().Single();
  container.Bind<SegmentedOptionProvider<GemsPromotionRawConfig>>().As<IOptionsRegistrator>().Single();
  container.Bind<GemsPromotionPerModesProvider>().As<IOptionsRegistrator>().Single();
  container.Bind<GemsAccumulationConfigService>().As<IGemsAccumulationConfigService>().Single();
  container.Bind<GemsPromotionService>().As<IGemsPromotionService>().Single();
  // Joins the map's entry under a name given as text. It differs from the class name, so renaming
  // the class leaves it as it is.
  container.Bind<MapGemsMeter>().Joins<Map::MapEntry>("GemsMeterController");
}

void InstallFarm(Container& container) {
  container.Bind<FarmAnalytics>().As<IFarmAnalytics>().Single();
  // Two different interfaces with the same short name. The qualifier on the second keeps them
  // apart and must stay.
  container.Bind<FarmAlerts>().As<IFarmAlerts, Common::IFarmAlerts>().Single();

  // Bound as a live event as well, so code that handles events in general reaches the farm without
  // knowing IFarmService.
  container.Bind<FarmService>().As<IFarmService, Common::ILiveEvent>().Single();
  container.Bind<FarmProgressService>().As<IFarmProgressService>().Single();
  container.Bind<FarmTutorialStepConditionChecker>().As<IFarmTutorialStepConditionChecker>().Single();
  container.Bind<FarmFtueNetworkModule>().As<IFarmFtueNetworkModule>().Single();
  container.Bind<FarmSeasonProgressNetworkModule>().As<IFarmSeasonProgressNetworkModule>().Single();

  // Repositories are told apart by their data type: whoever asks for IRepository<FarmExchangeData>
  // gets FarmExchangeRepository. The season's progress has an interface of its own instead.
  container.Bind<FarmEndChapterRewardRepository>().As<IRepository<FarmEndChapterRewardData>>().Single();
  container.Bind<FarmExchangeRepository>().As<IRepository<FarmExchangeData>>().Single();
  container.Bind<FarmHistoryRepository>().As<IRepository<FarmHistoryResponse>>().Single();
  container.Bind<FarmSeasonProgressRepository>().As<SeasonProgressRepository>().Single();
  // These four wrap a repository by its interface, not its class, so each type argument must match
  // an As above. If a repository's interface changes there, it has to change here too. They are
  // bound as themselves and marked Eager, as no interface is given by which others would ask for
  // them.
  container.Bind<Common::PrizesOfFarm<IRepository<FarmEndChapterRewardData>>>().Eager();
  container.Bind<Common::PrizesOfFarm<IRepository<FarmExchangeData>>>().Eager();
  container.Bind<Common::RecordOfUser<IRepository<FarmHistoryResponse>>>().Eager();
  container.Bind<Common::RecordOfUser<SeasonProgressRepository>>().Eager();
  container.Bind<GemsRepository>().As<IRepository<Common::GemsData>>().Single();

  InstallGemsAccumulation(container);
  container.Bind<FarmFeature>().As<Common::IFeature, Common::IFeatureInitialize>().Single();
  container.Bind<DailyHarvestFarm>().As<Harvest::IDailyHarvestFarm>().Single();
  InstallFarmScreens(container);
}

}  // namespace Features::Farm
