/*
 * Registers what the level-start popup is made of: view components with the engine, and services,
 * controllers and states with the container. Services that outlive a popup are bound as singles,
 * while the states and controllers bound here are not. The dynamic area and the inventory are
 * added by their own installers.
 */
#include "map/level-start/popup/LevelProposalInstaller.h"

#include "map/level-start/inventory/PlayerInventoryInstaller.h"
#include "map/level-start/popup/LevelProposalChoiceStateImplementation.h"
#include "map/level-start/popup/LevelProposalPrewarm.h"
#include "map/level-start/popup/MainMapLevelProposalGameEventSpecificBehaviour.h"
#include "map/level-start/popup/ModeDynamicArea.h"

namespace Features::LevelProposal {

void InstallLevelProposal(Container& container) {
  Engine::RegisterComponents<LevelProposalStructureView, BackGroundConstructPopupView, StarsLevelProposalView,
                             PlayLevelProposalView, LevelProposalCostView, AdOfferBadgeLevelProposalView,
                             ObstacleLevelProposalView, PowerUpLevelProposalView, ModeLevelProposalView,
                             LevelProposalModePartView, LevelProposalModeDescriptionView, LevelProposalDynamicPartView,
                             LevelProposalModeInfoView, AlbumLevelPacksLevelProposalView>();

  // FindBehaviour searches the behaviours bound under this interface by level type, so a further
  // kind of level needs its own binding.
  container.Bind<MainMapLevelProposalGameEventSpecificBehaviour>()
      .As<ILevelProposalGameEventSpecificBehaviour>()
      .Single();
  container.Bind<LevelStarter>().Single();
  // One object serves both interfaces, so what it sets up at startup is there when level events
  // reach it.
  container.Bind<LevelStake>().As<Common::IPostBaseInitialize, Playfield::ILevelListener>().Single();

  container.Bind<LevelProposalPrewarm<LevelProposalPrewarmController>>().As<LevelProposalPrewarmController>();
  container.Bind<LevelProposalPrewarm<MasterLeagueLevelProposalPrewarmController>>()
      .As<MasterLeagueLevelProposalPrewarmController>();
  container.Bind<ModeInfoPopupController>();
  InstallModeDynamicArea(container);

  container.Bind<LevelProposalChoiceStateImplementation>().As<LevelProposalChoiceState>();
  container.Bind<LevelProposalObstacleState>();
  container.Bind<LevelProposalPowerUpState>();
  container.Bind<LevelProposalModeState>();

  PlayerInventory::InstallPlayerInventory(container);
}

}  // namespace Features::LevelProposal
