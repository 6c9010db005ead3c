/*
 * Holds the small installers of start-up, which bind loggers, audio, prewarming, player records
 * and the controller system. Each only adds to the container it is given.
 */
#include "app/installers/CoreInstallers.h"

#include "app/installers/OverrideControllerSystem.h"
#include "app/lifecycle/ActivityMonitor.h"
#include "app/steps/AudioManagerInitController.h"
#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "base/Container.h"
#include "common/player/PlayerDataInstaller.h"
#include "engine/device/Folders.h"
#include "playfield/data/LevelEndRecords.h"

namespace Common {

void InstallLogger(Container& container) {
  // Each asker gets a logger named after its own class, so one instance cannot be shared.
  container.Bind<ILogger>([](InjectContext& context) { return GetLogger(std::string(ShortName(context.Asker))); })
      .Transient();
}

void InstallAudioManager(Container& container) {
  // Made by CreateEager, without waiting for someone to ask.
  container.Bind<AudioManager>().Eager();
  BindLoadingStep<AudioManagerInitController>(container);
}

void InstallPrewarm(Container& container) { container.Bind<GlobalPrewarmPrefabsController>(); }

void InstallPlayerRecords(Container& container) { InstallPlayerData(container, Engine::Folders::Persistent()); }

void InstallControllerSystem(Container& container) {
  // The former binding must go first, so this has to run after the installer that made it.
  container.Unbind<IControllerSystem>();
  container.Bind<OverrideControllerSystem>().As<IControllerSystem>().Single();
}

void InstallLevelEndedData(Container& container) {
  container.Bind<Features::Playfield::Data::LevelEndedData>().Single();
}

void InstallActivityMonitor(Container& container) { container.Bind<ActivityMonitor>().Single(); }

}  // namespace Common
