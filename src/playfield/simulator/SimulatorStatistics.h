#pragma once

namespace Features::Playfield::Simulator {

/// What the simulator did for a level.
struct SimulatorStatistics {
  int NumberOfGenerations = 0;   ///< deals
  int NumberOfSimulations = 0;   ///< games played to their end
  int NumberOfUniqueLevels = 0;  ///< deals found good
};

}  // namespace Features::Playfield::Simulator
