#include "map/level-start/power-ups/PowerUpsInstaller.h"

#include "common/configurations/SegmentedOptions.h"
#include "map/level-start/power-ups/PowerUpEvents.h"
#include "map/level-start/power-ups/PowerUpRecommendationController.h"
#include "map/level-start/power-ups/PowerUpSelection.h"
#include "map/level-start/power-ups/PowerUpsController.h"

namespace Features::PowerUps {

using namespace Common;

void InstallPowerUps(Container& container) {
  container.Bind<SegmentedOptionProvider<PowerUpsConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<PowerUpsController>().As<IPowerUpsController, IBootstrapInitialize>().Single();
  container.Bind<PowerUpRecommendationController>()
      .As<PowerUpRecommendationController, Playfield::ILevelListener>()
      .Single();
  container.Bind<RefundPowerUpController>().Single();
  container.Bind<SelectPowerUpsForLevelProposal>().As<ISelectPowerUpsForLevelProposal>().Single();
  container.Bind<SelectPurchasedPowerUp>().As<ISelectPurchasedPowerUp>().Single();
  container.Bind<PowerUpEvents>().Single();
}

}  // namespace Features::PowerUps
