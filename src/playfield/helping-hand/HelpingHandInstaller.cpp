#include "playfield/helping-hand/HelpingHandInstaller.h"

#include "common/player/records/PlayerData.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/helping-hand/HelpingHandSystems.h"

namespace Features::Playfield::Installers {

void InstallHelpingHand(Container& container) {
  using namespace HelpingHand;
  container.Bind(std::make_shared<HelpingHandSettings>(HelpingHandSettings::Default()));
  Common::Ecs::Installer::BindEcsSystems<InitHelpingHandSystem, CheckAvailableToPlayCardSystem,
                                         ResetHelpingHandCounterSystem, CheckHelpingHandSystem>(container);
}

}  // namespace Features::Playfield::Installers
