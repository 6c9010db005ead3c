/*
 * Checks how many systems a map's world gets with and without its optional groups.
 */
#include "map/systems/MapSystems.h"

#include <doctest/doctest.h>

using Features::Map::MapSystems;

TEST_CASE("a map has the systems of the harvest and of the lucky wheels only when it needs them") {
  auto count = [](bool isLuckyWheel, bool isHarvest) {
    return MapSystems::GetSystemSetups(isLuckyWheel, isHarvest).front()->GetSystemsTypes().size();
  };
  CHECK(count(true, true) == 60);
  // 16 fewer without the harvest, and 8 fewer without the wheels below.
  CHECK(count(true, false) == 44);
  CHECK(count(false, true) == 52);
  CHECK(MapSystems::MapSystemsSetupByAllEnabled()->GetSystemsTypes().size() == 60);
}
