/*
 * Registers the obstacle systems in a container, those for cards first and those for large boards
 * second, without running them. The order of the lists is not the running order: ObstacleFixture,
 * for one, takes that from PlayfieldSystemsOrder::Logical and narrows it to the features its deal
 * needs. The systems of a rule work together through components of the play field and don't call
 * each other, so they have to be bound as a group.
 */
#include "playfield/obstacles/ObstacleSystems.h"

#include "ecs/components/Obstacles.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/obstacles/BombSystems.h"
#include "playfield/obstacles/CodeBreakerSystems.h"
#include "playfield/obstacles/InitializeSurpriseCardsSystem.h"
#include "playfield/obstacles/LadderSystems.h"
#include "playfield/obstacles/ReflectionSystems.h"
#include "playfield/obstacles/RopeSystems.h"
#include "playfield/obstacles/ScrollCoreSystems.h"
#include "playfield/obstacles/ScrollingSystems.h"
#include "playfield/obstacles/ValueChangerSystems.h"

namespace Features::Playfield::Installers {

using Common::Ecs::Installer::BindEcsSystems;

static void InstallObstacleCards(Container& container) {
  using namespace Bomb;
  using namespace CodeBreaker;
  using namespace Reflection;
  using namespace Ropes;
  using namespace ValueChanger;
  BindEcsSystems<BombCountDownSystem, RemovePlayedBombSystem, BombExplodeFinishSystem>(container);
  BindEcsSystems<InitializeRopesConnectCardsSystem, SetRopesUnfoldCardTypeSystem,
                 RemovePlayCardRequestForRopesWaitingCardsSystem, CheckRopesConnectedCardsPlayabilitySystem,
                 RequestAutoplayForConnectedCardsSystem>(container);
  BindEcsSystems<InitializeCodeBreakerSystem, CodeBreakerProcessPlayingCardSystem, CalculateCodeBreakerCornersSystem,
                 UnplayableCodeBreakerCardSystem, UnplayableCodeBreakerSystem, CodeBreakerUnsolvableFinishSystem>(
      container);
  BindEcsSystems<CheckChangeCardValuesSystem, RequiredChangeCardValuesSystem, UndoChangeCardValuesSystem>(container);
  // The surprise system takes the deal, a random source and the tutorial data in its constructor,
  // and none of these is bound here.
  BindEcsSystems<ReflectionCardCloseSystem, ReflectionUpdateFaceSystem, Surprise::InitializeSurpriseCardsSystem>(
      container);
}

static void InstallLargeBoards(Container& container) {
  using namespace Ladder;
  using namespace Scrolling;
  BindEcsSystems<Borders::SetupExcludeFromBordersSystem, Borders::CalculatePlayfieldBordersSystems,
                 Scroll::InitScrollPlayfieldSystem>(container);
  BindEcsSystems<Scrolling::View::ScrollingSetupCardUnfoldSystem, ScrollingRequestScrollMoveAfterPlayCardSystem,
                 ScrollingProcessScrollMoveSystem, ScrollingSetUnplayableCardsSystem>(container);
  // LadderPageLeftSystem writes the page count that the active marks, the page entities and their
  // collected state depend on. The two request systems set the flag that
  // LadderProcessScrollMoveSystem acts on and clears.
  BindEcsSystems<LadderInitializeSystem, ActiveLadderSystem, LadderRequestScrollMoveSystem,
                 LadderRequestScrollMoveOnUndoSystem, LadderProcessScrollMoveSystem, LadderPageLeftSystem,
                 UpdateLadderCounterSystem, AddLadderPagesSystem, UpdateLadderPagesSystem,
                 LadderSetUnplayableCardsSystem>(container);
}

void InstallObstacleSystems(Container& container) {
  InstallObstacleCards(container);
  InstallLargeBoards(container);
}

}  // namespace Features::Playfield::Installers
