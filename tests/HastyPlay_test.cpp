// Seconds: 40
#include "tests/HastyPlayer.h"

using namespace Features::Playfield;

// bench_hasty_play plays many more.
TEST_CASE("a player who waits for nothing comes to the end of levels of the map and of the glade, and back") {
  HastyPlayer game({.Level = 150, .Flags = {{"GoldenGladeFeature", true}}});
  int seed = 0;
  for (int map : {20, 50}) {
    auto deals = SweptMaps::Read(map);
    auto& deal = deals[size_t(++seed) * 37 % deals.size()];
    CAPTURE(deal.Name);
    auto ending = game.PlayDeal(deal, Luggage(7), seed);
    CHECK_MESSAGE((ending == "won" || ending.starts_with("lost")), ending);
  }
}
