#include <doctest/doctest.h>

#include "map/scene/field/MapScrollControllers.h"
#include "map/scene/marker/MapPlayerIndicatorsController.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"

using namespace Features::Map;
using doctest::Approx;

TEST_CASE("a map can be scrolled to shortly after its last stone, but not beyond its land") {
  CHECK(MapViewDataPrefabController::GetScrollSize(6, 9000) == 11248);
  CHECK(MapViewDataPrefabController::GetScrollSize(6, 10500) == 12288);
}

TEST_CASE("the view follows the map's curve as far as the screen hides some of the land") {
  Data::MapScrollSplineData spline{{{0, 0}, {1000, 100}, {2000, 0}}}, steep{{{0, 5000}}};
  CHECK(MapScrollViewController::GetSplineOffsetY(spline, 500, 1152) == Approx(-56.25));
  CHECK(MapScrollViewController::GetSplineOffsetY(spline, 500, 1536) == Approx(0));
  CHECK(MapScrollViewController::GetSplineOffsetY(steep, 0, 1152) == Approx(-192));
}

TEST_CASE("a marker that stands low is shown further to the right") {
  CHECK(MapPlayerIndicatorsController::ScrollPositionFor({3000, 150}) == 2860);
  CHECK(MapPlayerIndicatorsController::ScrollPositionFor({3000, 100}) == 2660);
}

TEST_CASE("the marker's jump is high on level ground, and mostly a rise on the way up") {
  MarkerJump level({0, 0}, {500, 0}), up({0, 0}, {0, 200});
  CHECK(level.Duration == Approx(0.8));
  CHECK(level.Peak == Approx(150));
  CHECK(level.Rise == Approx(0.5));
  CHECK(up.Peak == Approx(275));
  CHECK(up.Rise > 0.6);
}
