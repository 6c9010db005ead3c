#include "common/player/PlayerDataInstaller.h"

#include "base/Container.h"
#include "common/player/defaults/DefaultPlayerDataPurifier.h"
#include "common/player/repositories/DataPartRepository.h"
#include "common/player/repositories/DeviceRepositories.h"
#include "common/player/repositories/FeatureRepositories.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/player/repositories/PlayerRepository.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/player/storage/DataStores.h"

namespace Common {

template <class Part>
static void BindPart(Container& container) {
  container.Bind<DataPartRepository<Part>>().template As<IRepository<Part>>().Single();
}

void InstallPlayerData(Container& container, std::string persistentFolder) {
  InstallDataProviders(container, std::move(persistentFolder));

  container.Bind<PlayerRepository>().As<IRepository<PlayerData>, IBaseInitialize, ISaveRepository>().Single();
  container.Bind<LuckyWheelRepository>().As<IRepository<LuckyWheelData>, IPostBaseInitialize>().Single();
  container.Bind<WinStreakRepository>().As<IRepository<WinStreakPlayerData>, IPostBaseInitialize>().Single();
  container.Bind<UnsyncedDataRepository>().As<IRepository<UnsyncedData>, IBaseInitialize>().Single();
  container.Bind<DailyRepository>().As<IRepository<DailyData>, ISaveRepository>().Single();
  container.Bind<DailyGoodiesRepository>().As<IRepository<ZezozIzeData>>().Single();
  container.Bind<SocialRepository>().As<IRepository<SocialData>>().Single();
  container.Bind<MissionsRepository>().As<IRepository<MissionsData>, IPostBaseInitialize>().Single();
  container.Bind<FarmerPassRepository>().As<IRepository<FarmerPassData>, IPostBaseInitialize>().Single();
  container.Bind<HarvestDataRepository>().As<IRepository<HarvestData>, IPostBaseInitialize>().Single();
  container.Bind<LevelCostDiscountDataRepository>().As<IRepository<LevelCostDiscountData>>().Single();
  container.Bind<RuntimeDataRepository>().As<IRepository<RuntimeData>, IBaseInitialize>().Single();

  BindPart<IUnmappedPlayerDataPart>(container);
  BindPart<ICommonDataPart>(container);
  BindPart<ICropDataPart>(container);
  BindPart<ITutorialDataPart>(container);
  BindPart<IWalletDataPart>(container);

  container.Bind<DefaultPlayerDataPurifier>().As<IDefaultPlayerDataPurifier>().Single();
  container.Bind<DefaultPlayerDataProvider>().As<IDefaultPlayerDataProvider>().Single();
  container.Bind<DefaultUnsyncedDataProvider>().Single();
  container.Bind<PlayerDataAnalytics>().As<IPlayerDataAnalytics>().Single();
  container.Bind<PlayerDataMigrator>().As<IPlayerDataMigrator, IPlayerDataMigratorNotifier>().Single();
  container.Bind<RequestSaveNotifier>().As<IRequestSaveNotifier>().Single();
  container.Bind<PlayerChange>().Single();
}

}  // namespace Common
