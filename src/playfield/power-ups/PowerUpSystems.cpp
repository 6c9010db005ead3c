#include "playfield/power-ups/PowerUpSystems.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/power-ups/EnablingSystems.h"
#include "playfield/power-ups/PowerUpWildDropAddCardsSystem.h"
#include "playfield/power-ups/RemoverSystems.h"
#include "playfield/power-ups/SliceSystems.h"
#include "playfield/power-ups/WindmillSystems.h"

namespace Features::Playfield::Installers {

void InstallPowerUpSystems(Container& container) {
  using namespace PowerUps;
  using namespace PowerUps::SliceCards;
  using namespace PowerUps::Windmill;
  Common::Ecs::Installer::BindEcsSystems<
      PowerUpSliceCardInitializeSystem, PowerUpSelectSliceCardSystem, PowerUpPlaySlicedCardSystem,
      RequestAutoplayForSlicedCardsSystem, PowerUpWindmillInitializeSystem, PowerUpWindmillAddCardSystem,
      PowerUpWindmillPlayCardSystem, PowerUpMarkCardsAsPlayedByWindmill, PowerUpWindmillPlayOpenCardsSystem,
      CleanUpRequestToPlayCardsByWindmillSystem, RequestAutoplayForPlayCardByWindmillSystem,
      WildDrop::PowerUpWildDropInitializeSystem, WildDrop::PowerUpWildDropAddCardsSystem,
      RemoveBombs::PowerUpRemoveBombInitializeSystem, RemoveBombs::PowerUpRemoveBombSystem,
      RemoveCodeBreakers::PowerUpRemoveCodeBreakerInitializeSystem, RemoveCodeBreakers::PowerUpRemoveCodeBreakerSystem,
      RemoveValueChangers::PowerUpRemoveValueChangersInitializeSystem,
      RemoveValueChangers::PowerUpRemoveValueChangersSystem>(container);
}

}  // namespace Features::Playfield::Installers
