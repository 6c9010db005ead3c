#include "playfield/animals/AnimalSystems.h"

#include "common/finance/FinanceProcessor.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/animals/BoneSystems.h"
#include "playfield/animals/FrogStrategySystems.h"
#include "playfield/animals/FrogSystems.h"
#include "playfield/animals/MouseSystems.h"
#include "playfield/animals/PrizeSystems.h"
#include "playfield/animals/SquirrelSystems.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Installers {

static void InstallFrog(Container& container) {
  using namespace Frog;
  using namespace Frog::States;
  using namespace Frog::Strategies;
  container.Bind<LilyCardSelector>().As<ILilyCardSelector>().Single();
  Common::Ecs::Installer::BindEcsSystems<
      FrogInitializeSystem, UpdateTriggers::PlayedCardFrogStateUpdateTriggerSystem,
      UpdateTriggers::OpenedLilyCardFrogStateUpdateTriggerSystem, PlayLilyCardSystem, Removed::FrogRemovedStateSystem,
      Idle::AddPlayfieldCardFrogPointsSystem, Idle::AddStackCardFrogPointsSystem, None::FrogNoneStateSystem,
      Idle::FrogIdleStateSystem, ReadyToJump::FrogReadyToJumpStateSystem, RandomFrogStrategySystem,
      RandomWeightFrogStrategySystem, SequenceFrogStrategySystem, UpdateTriggers::FrogStateUpdateRequestCleanupSystem,
      Reward::FrogRewardInitializeSystem, Reward::CalculateFrogRewardSystem>(container);
}

void InstallAnimalSystems(Container& container) {
  using namespace Mouse;
  using namespace Squirrel;
  InstallFrog(container);
  Common::Ecs::Installer::BindEcsSystems<
      MouseInitializeSystem, PlayCheeseCardSystem, CheckPlayabilityCardsUnderMouseSystem,
      RequestAutoplayForCheeseCardSystem, CleanUpUnplayableCardByMouseSystem, ReactOnUndoMouseRewardSystem,
      MouseRewardInitializeSystem, CalculateMouseRewardSystem, SquirrelInitializeSystem,
      CheckPlayabilityCardsUnderSquirrelSystem, SquirrelRewardInitializeSystem, CalculateSquirrelRewardSystem,
      SamsTreat::InitializeSamsTreatDataSystem, SamsTreat::UpdateBoneRewardsSystem>(container);
}

}  // namespace Features::Playfield::Installers
