#include <doctest/doctest.h>

#include "common/data/GameModes.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"

using namespace Features::Playfield::Controllers;
using enum Common::GameLevelType;

TEST_CASE("each level has its background") {
  auto key = [](BackgroundQuestion level) { return ChooseBackground(level).Key; };
  CHECK(key({.HasBones = true, .HasFrog = true, .LevelType = MainMap}) == "PlayfieldMapZavAndBones[bg_zav_and_bones]");
  CHECK(key({.HasFrog = true, .LevelType = MastersLeague}) == "PlayfieldMapFrog[bg_frog]");
  CHECK(key({.LevelType = MastersLeague}) == "MasterLeaguesBackground[master_league_bg]");
  CHECK(key({.LevelType = Glade, .Crop = 0}) == "GoldenGladesPlayfieldBackground_2[bg_glade_2]");
  CHECK(key({.LevelType = Glade, .Crop = 3}) == "GoldenGladesPlayfieldBackground_1[bg_glade_1]");
  CHECK(key({.LevelType = MainMap, .PlayerCrop = 13}) == "PlayfieldMap1_1[bg_map1_1]");
  CHECK(key({.LevelType = MainMap, .PlayerCrop = 17}) == "PlayfieldMap1_2[bg_map1_2]");
  CHECK(key({.LevelType = MainMap, .PlayerMap = 1, .PlayerCrop = 2}) == "PlayfieldMap2_1[bg_map2_1]");
  CHECK(key({.HasLadder = true, .LevelType = MainMap, .PlayerMap = 5}) == "PlayfieldMap1_ladder1[bg_map1_ladder1]");
  CHECK(key({.HasLadder = true, .LevelType = MainMap, .PlayerMap = 9}) == "PlayfieldMap10_ladder1[bg_map10_ladder1]");
}
