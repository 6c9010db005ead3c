#pragma once
#include "playfield/animals/AnimalSystems.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/hooks/glade/GladeHook.h"
#include "playfield/obstacles/ObstacleSystems.h"
#include "playfield/simulator/PlayfieldSimulatorBase.h"
#include "playfield/simulator/SimulatorInstaller.h"

namespace Features::Playfield {

/// For tools and tests: a level with the rules of all features, and the simulator that gives stored levels their cards.
struct SimulatedLevel : LevelFixture {
  explicit SimulatedLevel(Data::LevelPropertyBase stored = {}, int seed = 1) : LevelFixture(std::move(stored)) {
    Installers::InstallBoosterSystems(*Services);
    Installers::InstallObstacleSystems(*Services);
    Installers::InstallAnimalSystems(*Services);
    Installers::InstallLevelEndSystems(*Services);
    Installers::InstallHelpingHand(*Services);
    Installers::InstallPlayfieldSimulator(*Services);
    GoldenGlade::InstallGladeHook(*Services);
    Services->Bind<Data::LevelEndedData>().Single();
    SetSeed(seed);
  }
  void SetSeed(int seed) const {
    Services->Unbind<IRandom>();
    Services->Bind(std::make_shared<Random>(seed)).As<IRandom>();
  }
  Data::LevelPropertyBase ChooseDeal(Data::LevelPropertyBase stored) const {
    using namespace Simulator;
    TestTree tree;
    auto simulator = tree.Children().Create(Factory<PlayfieldSimulatorBase>(Services->weak_from_this()));
    return *RunToEnd(RunForResult(
        simulator,
        {std::make_shared<Data::LevelPropertyBase>(std::move(stored)), std::make_shared<SimulatorStatistics>(), {}}));
  }
};

}  // namespace Features::Playfield
