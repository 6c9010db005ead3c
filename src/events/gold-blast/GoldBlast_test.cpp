/*
 * Checks the built-in game by moving its clock by hand, with no views or frames. The first case
 * covers coming, going and the countdown; the second stores a game, resumes it, and then lets it
 * run out.
 */
#include <doctest/doctest.h>

#include "events/gold-blast/GoldBlastGame.h"

using namespace Features::GoldBlast;
using namespace Common;

static std::vector<int> HolesOf(const std::vector<GoldBlastMoleData>& moles) {
  std::vector<int> holes;
  for (auto& mole : moles) holes.push_back(mole.Hole);
  return holes;
}

TEST_CASE("moles come out and go back by the game's clock") {
  auto record = std::make_shared<GoldBlastData>();
  PrepareGame(*record);
  GoldBlastGame game(record);
  CHECK(game.SecondsLeft() == 30);
  CHECK(game.Advance(0.999).Come.empty());
  // 999 + 1 makes 1000 ms, exactly when the first mole is due.
  CHECK(HolesOf(game.Advance(0.001).Come) == std::vector{1});
  CHECK(game.Advance(2).Gone.empty());
  auto later = game.Advance(1.5);
  CHECK(HolesOf(later.Gone) == std::vector{1});
  CHECK(HolesOf(later.Come) == std::vector{3});
  // At 4500 of 30,000 ms, 25.5 seconds are left, rounded up.
  CHECK(game.SecondsLeft() == 26);
  game.Advance(40);
  CHECK(game.SecondsLeft() == 0);
}

TEST_CASE("a game goes on after a pause without the moles that were hit, and an ended one begins anew") {
  auto record = std::make_shared<GoldBlastData>();
  PrepareGame(*record);
  auto id = record->GoldBlastGameConfig->Id;
  {
    GoldBlastGame game(record);
    game.Advance(3.5);
    CHECK((!game.Hit(5) && game.Hit(2) && !game.Hit(2)));
    game.Advance(1.5);
    game.Store();
  }
  PrepareGame(*record);
  CHECK(record->GoldBlastGameConfig->Id == id);
  GoldBlastGame game(record);
  // At 5000 ms the mole in hole 2 would still be out, but it was hit.
  CHECK(HolesOf(game.Advance(0).Come) == std::vector{3, 4});
  game.Advance(30);
  game.Store();
  PrepareGame(*record);
  CHECK(record->GoldBlastGameConfig->Id != id);
  CHECK(record->CurrentGameData->BeatenMolesId.empty());
}
