// Seconds: 120
#include <doctest/doctest.h>

#include "tests/DicePlayer.h"

// The dice quest in the whole game.

TEST_CASE("pictures") {
  DicePlayer game;
  game.WaitForBadge();
  game.WritePictures("dice_badge");
  game.OpenBoard();
  game.Play(1);
  game.WritePictures("dice_info");
}
