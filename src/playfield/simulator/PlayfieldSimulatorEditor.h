#pragma once
#include "playfield/simulator/PlayfieldSimulatorBase.h"

namespace Features::Playfield::Simulator {

/// For designers: how strategies fare on the deals that players get. The statistics name the strategies.
class PlayfieldSimulatorEditor : public PlayfieldSimulatorBase {
 public:
  using PlayfieldSimulatorBase::PlayfieldSimulatorBase;

  int TargetGenerations = 1;  ///< how many deals are chosen
  int TestRuns = 1;           ///< how often each strategy plays each of them

 protected:
  Task<Ref<Data::LevelPropertyBase>> RunningForResult(CancellationToken token) override;

 private:
  void CheckTestStrategies(const CancellationToken& token);
  /// Wins, losses and prizes: only where the world counts credits.
  void ComputeTotalPrize(const SimulatorResultEvent& result, StrategyStatistics& strategy);
};

}  // namespace Features::Playfield::Simulator
