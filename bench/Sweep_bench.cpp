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

TEST_CASE("a process that dies between two games counts as an error") {
  auto games = RunInProcesses(1, [](int, std::FILE* lines) {
    WriteGame(lines, "whole", {"all"}, [] { return "won"; });
    _exit(EXIT_FAILURE);
  });
  REQUIRE(games.size() == 2);
  CHECK(games[0].ends_with("\twon"));
  CHECK(games[1].ends_with("\terror: the process died"));
}
