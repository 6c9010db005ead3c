#pragma once
#include "playfield/data/LevelQueries.h"
#include "playfield/simulator/PlayfieldEcsSimulator.h"
#include "playfield/simulator/SimulatorStatistics.h"
#include "playfield/simulator/SimulatorStrategy.h"

namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

namespace Features::Playfield {

namespace CardGenerator {
struct ICardGenerator;
}
namespace Data {
struct LevelEndedData;
}

namespace Simulator {

struct PlayfieldSimulatorBaseArgs {
  Ref<const Data::LevelPropertyBase> OriginalLevelProperty;  ///< as it is stored; stays as it is
  Ref<SimulatorStatistics> Statistics;
  Simulator::PlayfieldEcsSimulatorArgs PlayfieldEcsSimulatorArgs;
};

/// What a simulator has to itself, so that it can work beside the level in play and beside other simulators.
struct SimulatorWorld {
  Ref<Data::LevelPropertyBase> Deal;
  Ref<SimulatorStrategy> Strategy;
  Ref<CardGenerator::ICardGenerator> Generator;
  std::function<Ref<PlayfieldEcsSimulator>()> Create;
  Ref<const Map::Data::LevelCost::LevelCostByMode> Costs;
};

/// Makes of a stored deal the one that the player gets: gives the cards their values and has the deal played until the
/// games end as closely as the level wants. When it finds none, the last one must do. All of it happens on a worker
/// thread: a game takes much less than a frame.
class PlayfieldSimulatorBase : public ControllerWithResult<PlayfieldSimulatorBaseArgs, Ref<Data::LevelPropertyBase>> {
 public:
  static constexpr int MaxNumberOfSimulationsPreChecks = 100;  ///< failed ones
  static constexpr int MaxNumberOfGenerations = 200;
  static constexpr int MaxNumberOfFailedBoundSimulations = 2, MaxNumberOfBoundSimulations = 4;  ///< of one strategy

  PlayfieldSimulatorBase(SimulatorWorld world, Ref<Data::LevelEndedData> levelEndedData);

  // ---- the steps, for the worker or while nothing runs there
  /// True when the working deal is good, false when it is only the last one.
  bool RunAllSimulations(const CancellationToken& token);
  /// False when the rules found no value for a card.
  bool GenerateCards();
  /// Gives random values to what is left without one.
  void CompleteCards();
  bool PreCheckLevel(const CancellationToken& token);
  bool IsGoodDeal(const CancellationToken& token);
  SimulatorResultEvent StartSimulation(const SimulatorStrategy& strategy, const CancellationToken& token,
                                       bool simulateWithWilds = false);
  /// Most games of this strategy end within the bounds, or nearly so.
  bool SimulateWithIncreasedBoundTolerance(const SimulatorStrategy& strategy, const CancellationToken& token);
  /// The game was close: it left no more cards than the level allows.
  bool IsResultGoneBeyondAnyBounds(const SimulatorResultEvent& result, int tolerance) const;
  bool IsLevelHaveAllBoundConstraints() const;
  PlayfieldEcsSimulator& World() { return *_playfieldEcsSimulator; }

 protected:
  Task<> OnInitialize(PlayfieldSimulatorBaseArgs args, CancellationToken token) override;
  Task<Ref<Data::LevelPropertyBase>> RunningForResult(CancellationToken token) override;

  SimulatorStatistics& Statistics() { return *_playfieldSimulatorArgs.Statistics; }
  const Ref<Data::LevelPropertyBase>& Deal() const { return _world.Deal; }
  const PlayfieldSimulatorBaseArgs& Args() const { return _playfieldSimulatorArgs; }
  const Map::Data::LevelCost::LevelCostByMode& Costs() const { return *_world.Costs; }

 private:
  SimulatorWorld _world;
  Ref<Data::LevelEndedData> _levelEndedData;
  PlayfieldSimulatorBaseArgs _playfieldSimulatorArgs;
  Data::LevelFeatures _levelFeatures;
  std::exception_ptr _generatorFailure;  // of the last generation
  Ref<PlayfieldEcsSimulator> _playfieldEcsSimulator;
};

}  // namespace Simulator
}  // namespace Features::Playfield
