// Plays all shipped levels by their rules alone, to see that each comes to an end whatever the player does. Sweep.h
// names the settings.
#include "bench/Sweep.h"
#include "tests/RestlessLevel.h"

using namespace Features::Playfield;

TEST_CASE("by the rules") {
  int processes = std::getenv("LEVEL") ? 1 : Setting("JOBS", 3);
  Report(RunInProcesses(processes, [processes](int process, std::FILE* lines) {
    SimulatedLevel dealer;
    ForEachGame(process, processes, 1, 2, [&](const Data::LevelPropertyBase& deal, int seed) {
      Luggage luggage(seed);
      WriteGame(lines, fmt::format("{} {}", deal.Name, seed), KindsOf(deal, luggage),
                [&] { return PlayByRules(dealer, deal, luggage, seed); });
    });
  }));
}
