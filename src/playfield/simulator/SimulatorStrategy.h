#pragma once

namespace Features::Playfield::Simulator {

/// How the simulated player chooses among the cards that it may play.
enum class SimulatorIntelligenceTypes : int {
  DEFAULT,  ///< the first one
  RANDOM_PLAYABLE,
  ONLY_DEPTH,          ///< those that lie highest
  ONLY_STREAKS,        ///< those that the longest run can begin with
  STREAKS_THEN_DEPTH,  ///< of these the highest
  DEPTH_THEN_STREAKS,
  DEPTH_AND_ALL_PARENTS,
};

struct SimulatorStrategy {
  SimulatorIntelligenceTypes Type = SimulatorIntelligenceTypes::ONLY_DEPTH;
  int Length = 0;                  ///< how many further cards of a run it looks ahead
  int Depth = 0;                   ///< how much lower than the highest card another one may lie
  bool CheckColor = false;         ///< prefers the tray card's colour
  bool SimulateWithWilds = false;  ///< every free card fits, and nothing is drawn

  bool IsCheckTreeDepth() const {
    return Type == SimulatorIntelligenceTypes::ONLY_DEPTH || Type == SimulatorIntelligenceTypes::STREAKS_THEN_DEPTH;
  }
  bool IsCheckStreakLength() const {
    return Type == SimulatorIntelligenceTypes::ONLY_STREAKS || Type == SimulatorIntelligenceTypes::STREAKS_THEN_DEPTH;
  }

  static const SimulatorStrategy Benchmark, Base, UpperBound, LowerBound, OldBenchmark;
};

inline constexpr SimulatorStrategy SimulatorStrategy::Benchmark{SimulatorIntelligenceTypes::STREAKS_THEN_DEPTH, 2, 1};
inline constexpr SimulatorStrategy SimulatorStrategy::Base{SimulatorIntelligenceTypes::STREAKS_THEN_DEPTH, 2, 2};
inline constexpr SimulatorStrategy SimulatorStrategy::UpperBound{SimulatorIntelligenceTypes::ONLY_DEPTH, 0, 0};
inline constexpr SimulatorStrategy SimulatorStrategy::LowerBound{SimulatorIntelligenceTypes::ONLY_STREAKS, 2, 0};
inline constexpr SimulatorStrategy SimulatorStrategy::OldBenchmark{SimulatorIntelligenceTypes::ONLY_STREAKS, 1, 0};

}  // namespace Features::Playfield::Simulator
