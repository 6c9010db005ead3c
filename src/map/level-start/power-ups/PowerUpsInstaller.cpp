#include "map/level-start/power-ups/PowerUpsInstaller.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "map/level-start/power-ups/PowerUpPurchaseState.h"
#include "map/level-start/power-ups/PowerUpSelection.h"
#include "map/level-start/power-ups/PowerUpsController.h"
#include "map/level-start/power-ups/PowerUpsInfoPopup.h"
#include "map/level-start/power-ups/PowerUpsViewController.h"

namespace Features::PowerUps {

using namespace Common;

void InstallPowerUps(Container& container) {
  Engine::RegisterComponents<PowerUpIcon, ImageGroupColorChanger, PowerUpView, LevelProposalPowerUpContainerView,
                             PowerUpPurchaseView, PowerUpsInfoView, PowerUpsInfoPopupView>();

  container.Bind<SegmentedOptionProvider<PowerUpsConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<PowerUpsController>().As<IPowerUpsController, IBootstrapInitialize>().Single();
  container.Bind<PowerUpRecommendationController>().As<Playfield::ILevelListener>().Single();
  container.Bind<RefundPowerUpController>().Single();
  container.Bind<SelectPowerUpsForLevelProposal>().As<ISelectPowerUpsForLevelProposal>().Single();
  container.Bind<SelectPurchasedPowerUp>().As<ISelectPurchasedPowerUp>().Single();
  container.Bind<PowerUpEvents>().Single();

  container.Bind<PowerUpsViewController>();
  container.Bind<PowerUpsModeInfoController>();
  container.Bind<PowerUpPurchaseState>();
}

}  // namespace Features::PowerUps
