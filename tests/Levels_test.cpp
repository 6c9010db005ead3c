#include <doctest/doctest.h>

#include "MapLevels.h"
#include "ecs/components/Finish.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/Stars.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/obstacles/ObstacleSystems.h"
#include "playfield/simulator/PlayfieldSimulatorBase.h"
#include "playfield/simulator/SimulatorInstaller.h"

using namespace Features::Playfield;
using namespace Simulator;
using Data::LevelPropertyBase;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
/// A level as a player gets it, played by the simulated one.
struct PlayedLevel : LevelFixture {
  PlayedLevel(const LevelPropertyBase& stored, int seed) : LevelFixture(stored) {
    Installers::InstallBoosterSystems(*Services);
    Installers::InstallObstacleSystems(*Services);
    Installers::InstallLevelEndSystems(*Services);
    Installers::InstallHelpingHand(*Services);
    Installers::InstallPlayfieldSimulator(*Services);
    Services->Unbind<IRandom>();
    Services->Bind(std::make_shared<Random>(seed)).As<IRandom>();
    Services->Bind<Data::LevelEndedData>().Single();
    Services->Bind<SimulatorStrategy>(std::make_shared<SimulatorStrategy>(SimulatorStrategy::Base));
    Choose(stored);
    auto rules = EcsFeatures::GetFeatures({CoreFeature, StreakFeature, WildCardFeature, StarsFeature, RewardFeature,
                                           FinishFeature, ProposeFinishLevelFeature});
    Start({std::make_shared<SimulatorSessionFeature>(), std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(
                                                            OnlyFeatures(PlayfieldSystemsOrder::Logical(), rules))});
    for (int ticks = 0; !World().isRequestFinish() && !World().isNoPlayableCards(); ++ticks) {
      REQUIRE(ticks < 200);
      Tick();
    }
  }

 private:
  void Choose(const LevelPropertyBase& stored) {
    TestTree tree;
    auto simulator = tree.Children().Create(Factory<PlayfieldSimulatorBase>(Services->weak_from_this()));
    *Deal = *RunToEnd(RunForResult(
        simulator, {std::make_shared<LevelPropertyBase>(stored), std::make_shared<SimulatorStatistics>(), {}}));
  }
};
}  // namespace

TEST_CASE("the plain levels of the first map are dealt, played to their end and scored") {
  int levels = 0, won = 0;
  for (auto& stored : MapLevels::Read(1)) {
    if (Data::Extensions::GetLevelFeatures(stored).HasAnyFeature()) continue;
    CAPTURE(stored.Name);
    PlayedLevel level(stored, ++levels);
    auto& world = level.World();
    int left = world.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard)).Count();
    CHECK((left == 0) == Extensions::IsWon(world));
    CHECK(world.starPoints().Value > 0);
    CHECK(level.Purse->Granted[Common::RewardSkuId::Credits] > 0);
    if (!Extensions::IsWon(world)) continue;
    ++won;
    CHECK(world.starsGained().Value >= 1);
    CHECK(world.starPoints().Value >= Extensions::GetPointsForStar(world, world.starsGained().Value));
  }
  MESSAGE(won, " of ", levels, " levels won");
  CHECK(levels > 50);
  CHECK(won > levels / 4);
  CHECK(won < levels);
}
