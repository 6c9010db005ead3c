#include <doctest/doctest.h>

#include "GameTest.h"
#include "app/root/GameRunner.h"

TEST_CASE("every binding has a lifetime, and all that a bound class needs is bound once") {
  GameTest game;
  for (int frames = 600; frames && !game.Runner->Game()->Has<Common::GameRunner>(); --frames) game.Play(1 / 60.);
  REQUIRE(game.Runner->Game()->Has<Common::GameRunner>());
  for (auto& fault : game.Runner->Game()->WiringFaults()) FAIL_CHECK(fault);
}
