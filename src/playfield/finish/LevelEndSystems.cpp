#include "playfield/finish/LevelEndSystems.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/finish/FinishSystems.h"

namespace Features::Playfield::Installers {

void InstallLevelEndSystems(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<Finish::FinishLevelWithWinSystem, Finish::ProposeLooseSystem,
                                         Finish::CalculateStarsOnFinishSystem>(container);
}

}  // namespace Features::Playfield::Installers
