// Seconds: 200
#include "tests/MapPlayer.h"

// With PICTURES=1 it writes the start, the middle and the end of each map to build/pictures.
TEST_CASE("every map loads, with a stone for each of its levels from left to right") {
  MapPlayer game;
  for (int map = 0; map <= int(kLastMapIndex); ++map) {
    CAPTURE(map);
    int first = GetStartCropIndex(MapIndex(map)), last = GetEndCropIndexFromAssets(MapIndex(map));
    game.StandAtCrop((first + last + 1) / 2);
    REQUIRE(game.ShownMap() == map);
    float reached = -1000;
    for (int crop = first; crop <= last; ++crop) {
      for (int index = 0; index < GameConstants::ProgressLevelsPerCrop()[size_t(crop)]; ++index) {
        auto* stone = game.Stone({crop, index});
        REQUIRE(stone);
        REQUIRE(stone->levelPosition().Position.x > reached - 300);
        reached = std::max(reached, stone->levelPosition().Position.x);
        REQUIRE(stone->isClosed() == (game.CurrentLevel() < CropLevelIndex(crop, index)));
      }
    }
    CHECK(reached < game.Scroll().Width());
    using M = MapMatcher;  // behind the last level a finished crop's prizes wait, or the levels to come
    auto* goal = game.MapWorld().GetGroup(M::AllOf(M::LevelPosition).NoneOf(M::LevelProgress, M::Level)).First();
    REQUIRE(goal);
    CHECK(goal->levelPosition().Position.x > reached);
    if (!PictureTest::WantedPictures()) continue;
    auto name = "map" + std::to_string(map + 1);
    game.WritePictures(name + "_middle");
    for (auto [place, x] : {std::pair("_start", 0.f), {"_end", game.Scroll().Width()}}) {
      game.Scroll().JumpTo(x);
      game.Play(0.5);
      game.WritePictures(name + place);
    }
  }
}
