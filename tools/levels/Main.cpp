// Has the simulated player play the levels of the content, and tells which are too hard, too easy or too dull.
#include <fmt/format.h>

#include "MapLevels.h"
#include "playfield/animals/AnimalSystems.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/obstacles/ObstacleSystems.h"
#include "playfield/simulator/PlayfieldSimulatorEditor.h"
#include "playfield/simulator/SimulatorInstaller.h"
#include "playfield/simulator/SimulatorReport.h"

using namespace Features::Playfield;
using namespace Simulator;
using Data::LevelPropertyBase;

namespace {
constexpr int kDeals = 40, kGames = 3;  // for each level
constexpr int kAtOnce = 24;             // levels

struct Level {
  Ref<LevelPropertyBase> Deal;
  Ref<SimulatorStatistics> Statistics = std::make_shared<SimulatorStatistics>();
  Ref<PlayfieldSimulatorEditor> Simulator;
  Task<> Playing;

  double Wins() const {
    auto& games = Statistics->Strategies[0];
    return double(games.Wins) / (games.Wins + games.Losses);
  }
  /// How many deals were made for each that a player gets.
  double Tries() const { return double(Statistics->NumberOfGenerations) / kDeals; }
  double DrawsACard() const { return double(Deal->Stack.size()) / double(Deal->Playfield.size()); }

  const char* Fault() const {
    if (!Statistics->NumberOfUniqueLevels) return "no deal is good";
    if (Tries() > 20) return "good deals are rare";
    if (Wins() < 0.2) return "too hard";
    if (Wins() > 0.95) return "too easy";
    return DrawsACard() > 1.6 ? "dull: more draws than plays" : "";
  }
};

class Table {
 public:
  Table() : _game({}) {
    SetMinimumLogLevel(LogLevel::Warning);
    auto& services = *_game.Services;
    Installers::InstallBoosterSystems(services);
    Installers::InstallObstacleSystems(services);
    Installers::InstallAnimalSystems(services);
    Installers::InstallLevelEndSystems(services);
    Installers::InstallHelpingHand(services);
    Installers::InstallPlayfieldSimulator(services);
    services.Unbind<IRandom>();
    services.Bind(std::make_shared<Random>(1)).As<IRandom>();  // the same levels always measure alike
    services.Bind<Data::LevelEndedData>().Single();
  }

  void Measure(int map) {
    std::vector<Level> levels;
    for (auto& deal : MapLevels::Read(map))
      levels.emplace_back().Deal = std::make_shared<LevelPropertyBase>(std::move(deal));
    for (size_t from = 0; from < levels.size(); from += kAtOnce) {
      Play(std::span(levels).subspan(from, std::min<size_t>(kAtOnce, levels.size() - from)));
    }
    Print(map, levels);
  }

 private:
  void Play(std::span<Level> levels) {
    for (auto& level : levels) {
      level.Statistics->Strategies = {{SimulatorStrategy::Base}};
      level.Simulator = _tree.Children().Create(Factory<PlayfieldSimulatorEditor>(_game.Services->weak_from_this()));
      RunToEnd(level.Simulator->Initialize({level.Deal, level.Statistics, {.IsNeedSimulateWithReward = true}}));
      level.Simulator->TargetGenerations = kDeals;
      level.Simulator->TestRuns = kGames;
      level.Playing = level.Simulator->Execute();
    }
    for (auto& level : levels) {
      RunToEnd(std::move(level.Playing));
      level.Simulator->Dispose();
    }
  }

  void Print(int map, const std::vector<Level>& levels) {
    double wins = 0;
    for (auto& level : levels) {
      wins += level.Wins() / double(levels.size());
      fmt::print("{:<40}{:>3} cards {:>3} stack  {:>3.0f} % won  {:>5.1f} deals tried  {}\n", level.Deal->Name,
                 level.Deal->Playfield.size(), level.Deal->Stack.size(), level.Wins() * 100, level.Tries(),
                 level.Fault());
    }
    fmt::print("map {}: {} levels, {:.0f} % won\n\n", map, levels.size(), wins * 100);
  }

  LevelFixture _game;
  TestTree _tree;
};
}  // namespace

int main(int count, char** words) {
  FrameLoop::Main();  // this thread is the main one
  Table table;
  for (int i = 1; i < count; ++i) table.Measure(std::atoi(words[i]));
  if (count < 2) fmt::print(stderr, "level_tool MAP...   has the simulated player play all levels of these maps\n");
  return count < 2 ? 2 : 0;
}
