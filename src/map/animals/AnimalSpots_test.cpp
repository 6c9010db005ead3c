#include "map/animals/AnimalSpots.h"

#include <doctest/doctest.h>

#include <vector>

using namespace Features::AnimalsOnMap;
using Strategy = AnimalLocationStrategy;

TEST_CASE("the piggy takes the nearest spot that is the dog's or lies well ahead of the player") {
  Random random(1);
  const struct {
    Engine::vec2 PiggySpot;
    size_t Chosen;
  } cases[] = {{{176, 0}, 1}, {{160, 0}, 0}, {{155, 200}, 0}, {{-300, 0}, 0}, {{500, 0}, 0}};
  for (auto [piggySpot, chosen] : cases) {
    CAPTURE(piggySpot.x);
    AnimalSpots spots({0, 0}, 1, random);
    CHECK(spots.GetAnimalHolder(std::vector<Engine::vec2>{{-500, 0}, piggySpot}, Strategy::ClosestToPlayer) == chosen);
  }
}

TEST_CASE("the dog keeps away from the piggy, and stays away when no spot is left") {
  Random random(1);
  std::vector<Engine::vec2> places = {{0, 0}, {74, 0}, {75, 0}};
  AnimalSpots spots({0, 0}, places.size(), random);
  CHECK(spots.GetAnimalHolder(places, Strategy::FirstOnMap) == 0u);
  CHECK(spots.GetAnimalHolder(places, Strategy::Random) == 2u);
  CHECK(!spots.GetAnimalHolder(places, Strategy::Random));
}
