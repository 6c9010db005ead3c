#include "farm/hall/HallOfFarmsInstaller.h"

#include "common/player/repositories/RecordOfUser.h"
#include "common/player/repositories/StoredRecordRepository.h"
#include "farm/hall/badge/HallOfFarmsBadge.h"
#include "farm/hall/lessons/HallOfFarmsBadgeLessons.h"
#include "farm/hall/snapshot/FarmSnapshotStates.h"
#include "farm/hall/states/RootHallOfFarmsStateImplementation.h"

namespace Features::HallOfFarms {

static constexpr char kShownSnapshotsKey[] = "hall_of_farms_shapshot_complete_data";

static void InstallServices(Container& container) {
  container.Bind<HallOfFarmsBadgeObserver>().Single();
  container.Bind<HallOfFarmsService>().Single().Joins<Common::GameServices>("HallOfFarms");
  container.Bind<HallOfFarmsAnalytics>().As<Farm::IHallOfFarmsRequestAnalytics>().Single();
  container.Bind<Common::StoredRecordRepository<HallOfFarmSnapshotsData, kShownSnapshotsKey>>()
      .As<HallOfFarmSnapshotRepository>()
      .Single();
  container.Bind<Common::RecordOfUser<HallOfFarmSnapshotRepository>>().Eager();
}

static void InstallBook(Container& container) {
  Engine::RegisterComponents<HallOfFarmsCanvas, HallOfFarmsNavigationBookView, HallOfFarmsBookView,
                             HallOfFarmsBookPageView, HallOfFarmsBookPageSnapshotView>();
  container.Bind<HallOfFarmsChapterSnapshots>().Single();
  container.Bind<HallOfFarmsCanvasViewModel>().Single();
  container.Bind<HallOfFarmsMainSceneViewModel>().Single();
  container.Bind<HallOfFarmsDownloadSeasonResourcesController>();
  container.Bind<HallOfFarmsCanvasController>();
  container.Bind<HallOfFarmsMainSceneController>();
  container.Bind<HallOfFarmsUiController>();

  container.Bind<RootHallOfFarmsStateImplementation>().As<Common::RootHallOfFarmsState>();
  container.Bind<HallOfFarmsStateMachine>();
  container.Bind<HallOfFarmsCoreState>();
  container.Bind<HallOfFarmsShowSelectedChapterState>();
  container.Bind<HallOfFarmsShowSelectedBookState>();
  container.Bind<HallOfFarmsCloseCurrentBookState>();
  container.Bind<HallOfFarmsFlipPageState>();
}

static void JoinMap(Container& container) {
  using Common::Tutorial::MapTutorialAnswers, Common::Tutorial::MapTutorials;
  Common::BindBadgeController<HallOfFarmsMapBadgeController>(
      container, {{Common::BadgeType::HallOfFarms, Common::BadgeRegion::MapBottom, 3}});
  container.Bind<HallOfFarmsMapPart>().Transient().Joins<Hub::MapHub>().Joins<MapTutorialAnswers>();
  container.Bind<TutorialHallOfFarmsLobbyBadgeController>().Joins<MapTutorials>("HallOfFarmsLobbyBadge");
}

static void JoinFarm(Container& container) {
  Engine::RegisterComponents<HallOfFarmsBadgeView, HallOfFarmsSnapshotView, HallOfFarmSeasonCompleteView>();
  Common::BindBadgeController<HallOfFarmsFarmBadgeController>(
      container, {{Common::BadgeType::HallOfFarms, Common::BadgeRegion::FarmBottomRight, 1}});
  container.Bind<HallOfFarmsFarmPart>().Transient().Joins<Farm::FarmHub>();
  container.Bind<WayToHallOfFarms>().As<Farm::IWayToHallOfFarms>().Single();
  container.Bind<HallOfFarmsSnapshotController>();
  container.Bind<FarmChapterSnapshotState>();
  container.Bind<FarmSeasonSnapshotState>();
  container.Bind<SnapshotStateEntry>().Transient().Joins<Farm::FarmStates>("SnapshotState");
  container.Bind<TutorialHallOfFarmsFarmBadgeController>();
  container.Bind<FarmTutorialHallOfFarmsBadgeState>();
  container.Bind<FarmTutorialHallOfFarmsBadgeEntry>().Transient().Joins<Farm::FarmStates>(
      "FarmTutorialHallOfFarmsBadgeState");
}

void InstallHallOfFarms(Container& container) {
  InstallServices(container);
  InstallBook(container);
  JoinMap(container);
  JoinFarm(container);
}

}  // namespace Features::HallOfFarms
