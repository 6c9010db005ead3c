#include "farm/v2/FarmV2Installer.h"

#include "common/player/repositories/RecordOfUser.h"
#include "farm/v2/hud/FarmV2PermanentBadge.h"
#include "farm/v2/hud/FarmV2TaskManager.h"
#include "farm/v2/states/FarmV2States.h"

namespace Features::FarmV2 {

static void InstallServices(Container& container) {
  container.Bind<FarmV2FlagTest>().Single().Fallback();
  container.Bind<FarmV2Feature>().As<Common::IFeature, Common::IFeatureInitialize>().Single();
  container.Bind<FarmV2AssetsPreloader>().Single();
  container.Bind<FarmV2Observer>().Single();
  container.Bind<FarmV2Service>().Single();
  container.Bind<FarmV2StoredProgressRepository>().As<FarmV2ProgressRepository>().Single();
  container.Bind<Common::RecordOfUser<FarmV2ProgressRepository>>().Eager();
  container.Bind<FarmV2PermanentFarmRepository>().As<PermanentFarmRepository>().Single();
  container.Bind<FarmV2NetworkModule>().As<IFarmV2NetworkModule>().Single();
  container.Bind<FarmV2PermanentAreaNetworkModule>().Single();
  container.Bind<FarmV2SeasonAreaNetworkModule>().Single();
  container.Bind<FarmV2HouseAreaNetworkModule>().Single();
}

static void InstallScreen(Container& container) {
  Engine::RegisterComponents<FarmV2ItemView, FarmV2PermanentAreaView, FarmV2ChapterView, FarmV2MapView,
                             FarmV2PermanentFarmView, FarmV2HouseAreaItemView, FarmV2HouseAreaPlaceholderView,
                             FarmV2HouseAreaCollectionView, FarmV2HouseAreaView>();
  container.Bind<FarmV2CameraViewModel>().Single();
  container.Bind<FarmV2PermanentFarmViewModel>().Single();
  container.Bind<FarmV2HouseAreaViewModel>().Single();
  container.Bind<FarmV2UpdateDataController>();
  container.Bind<FarmV2InitPermanentAreasController>();
  container.Bind<FarmV2InitHouseAreaController>();
  container.Bind<FarmV2InitMapController>();
  container.Bind<FarmV2UiController>();

  container.Bind<RootFarmV2StateImplementation>().As<Common::RootFarmV2State>();
  container.Bind<FarmV2StateMachine>();
  container.Bind<FarmV2CoreState>();
}

static void InstallBadges(Container& container) {
  Engine::RegisterComponents<FarmV2PermanentBadgeView, FarmV2TaskManagerBadgeView>();
  Common::BindBadgeController<FarmV2PermanentBadgeController>(
      container, {{Common::BadgeType::MyFarmV2, Common::BadgeRegion::MapBottom, 2}});
  container.Bind<FarmV2MapPart>().Transient().Joins<Hub::MapHub>();
  Common::BindBadgeController<FarmV2TaskManagerBadgeController>(
      container, {{Common::BadgeType::TaskManager, Common::BadgeRegion::FarmV2BottomLeft}});
  container.Bind<FarmV2FarmV2TaskManagerNotificationService>().Single();
  container.Bind<FarmV2FarmV2TaskManagerBadgeObserver>().Single();
}

void InstallFarmV2(Container& container) {
  InstallServices(container);
  InstallScreen(container);
  InstallBadges(container);
}

}  // namespace Features::FarmV2
