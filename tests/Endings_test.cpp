// Seconds: 10
#include <doctest/doctest.h>

#include "tests/RestlessLevel.h"

using namespace Features::Playfield;

// bench_sweep plays all levels.
TEST_CASE("levels of every kind come to an end, whatever the player takes along, buys and takes back") {
  constexpr int kGamesOfEachKind = 2;
  SimulatedLevel dealer;
  std::map<std::string, int> played;
  int number = 0;
  for (int map : {0, 4, 20, 46}) {
    for (auto& deal : SweptMaps::Read(map)) {
      Luggage luggage(number++);
      auto kinds = KindsOf(deal, luggage);
      if (std::ranges::all_of(kinds, [&](auto& kind) { return played[kind] >= kGamesOfEachKind; })) continue;
      for (auto& kind : kinds) ++played[kind];
      CAPTURE(deal.Name);
      auto ending = PlayByRules(dealer, deal, luggage, number);
      CHECK_MESSAGE((ending == "won" || ending.starts_with("lost")), ending);
    }
  }
  CHECK(played.size() > 18);
}
