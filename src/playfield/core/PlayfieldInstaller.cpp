/*
 * Binds what levels share: holders for the deal and its index, two option providers, the notifier,
 * the history and the core systems.
 */
#include "playfield/core/PlayfieldInstaller.h"

#include "framework/controllers/ObjectHolder.h"
#include "playfield/core/CoreSystems.h"
#include "playfield/core/PlayfieldHistory.h"
#include "playfield/core/StarLogicConfigurationProvider.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Installers {

void InstallPlayfield(Container& container) {
  BindHolder<Common::CropArrayIndex>(container);
  // Made here and bound as an instance, so changing its value changes the costs that the options
  // show.
  container.Bind(std::make_shared<Providers::LevelCostByModeProvider>()).As<Common::IOptionsRegistrator>();
  container.Bind<Providers::StarLogicConfigurationProvider>().As<Common::IOptionsRegistrator>().Single();
  // Single, so whoever subscribes and whoever notifies meet at the same object.
  container.Bind<Notifiers::PlayfieldStateNotifier>().As<Notifiers::IPlayfieldStateNotifier>().Single();
  BindHolder<Data::LevelPropertyBase>(container);
  container.Bind<Repository::PlayfieldHistoryRepository>()
      .As<Common::IRepository<Repository::PlayfieldHistoryData>>()
      .Single();
  InstallCoreSystems(container);
}

}  // namespace Features::Playfield::Installers
