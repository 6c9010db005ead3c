/*
 * Checks which deal a level plays as the player's record and lesson flags change, and also the
 * scroll curve, the sprite names, the badge and the files that replace a level. The cases on
 * levels share a fixture of one small map and one player. They change a few fields and ask again,
 * so the order of steps within a case matters. Deals are told apart by their names.
 */
#include <doctest/doctest.h>

#include "base/Files.h"
#include "base/TestFolder.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/world/MapIndex.h"
#include "map/data/MapAssetKeys.h"
#include "map/data/MapLevelDataExtension.h"
#include "map/data/MapScrollSpline.h"
#include "map/data/MapViewData.h"
#include "map/data/SubstituteLevels.h"

using namespace Features::Map::Data;
using Common::CropLevelIndex;

namespace {
Ref<Deal> NamedDeal(std::string name) {
  auto deal = std::make_shared<Deal>();
  deal->Name = std::move(name);
  return deal;
}

Ref<Common::BoneRewardsProperty> BoneRewards(int bones, bool isCollected) {
  auto reward = std::make_shared<Common::BoneRewardsElementProperty>();
  reward->BonesCount = bones;
  reward->Collected = isCollected;
  auto rewards = std::make_shared<Common::BoneRewardsProperty>();
  rewards->Rewards.Add(reward);
  return rewards;
}

/// A map of one crop with three levels, each with an alternative, and a player on its second level.
struct ThreeLevels {
  // Map's pointers are already filled here, since member initialisers run before the constructor's
  // body.
  ThreeLevels() {
    auto& levels = Map.Levels->CropFields.emplace_back().Levels;
    levels.resize(3);
    for (auto& level : levels) {
      level.Original.Name = "main";
      level.Alternatives.emplace_back().Name = "other";
    }
    Map.Tutorials->Tutorials = {NamedDeal("big"), NamedDeal("colour")};
    Map.WinStreakTutorials->CropFields.push_back(
        {.CropType = "CARROT", .Levels = {NamedDeal("FTUE_01"), NamedDeal("FTUE_02")}});
    Player.LevelIndex = Second;
    // Played() dereferences the level's record unchecked, so the player's crops are grown to reach
    // it first.
    ExpandCropsPlayed(Player, Second);
  }
  Deal& Main() { return Map.Levels->CropFields[0].Levels[1].Original; }
  Common::PlayerLevelProperty& Played() { return *GetPlayerLevelProperty(Player, Second); }
  std::string Chosen(bool isWinStreakSupported = true) {
    auto deal = TryGetLevelProperty(Map, {Player, Player, Player}, isWinStreakSupported, Second);
    return deal ? deal->Name : "none";
  }

  const CropLevelIndex Second{0, 1};
  MapLevelsNeeds Map{std::make_shared<MapLevelData>(), std::make_shared<TutorialLevelData>(),
                     std::make_shared<TutorialWinStreakLevelData>()};
  Common::PlayerData Player;
};
}  // namespace

TEST_CASE_FIXTURE(ThreeLevels, "a level that was won plays its alternative") {
  CHECK(Chosen() == "main");
  Played().NumWon = 1;
  // One win is enough here, as the main deal has no bones.
  CHECK(Chosen() == "other");
  CHECK(Map.Levels->CropFields[0].Levels[1].Alternatives[0].UsesAlternativeLevel);
  CHECK(TryGetOriginalLevelProperty(Map, {Player, Player, Player}, &Played(), true, Second)->Name == "main");
  // Index 3 is one past the crop's three levels.
  CHECK(!TryGetLevelProperty(Map, {Player, Player, Player}, true, {0, 3}));
  CHECK(!TryGetLevelPropertyOriginal(Map.Levels, Common::MainMapLevelNumber(4)));
}

TEST_CASE_FIXTURE(ThreeLevels, "the main deal stays while the dog has rewards left in it") {
  Main().BoneRewards = {BoneRewards(3, false)};
  Player.TutorialZavAndBonesShown = true;
  Played().NumWon = 1;
  auto open = BoneRewards(3, false);
  Played().BoneRewardsProperty = open;
  CHECK(Chosen() == "main");
  // Refs compare by address, so this wants the player's own object, not an equal copy.
  CHECK(Main().RestoredBoneRewards == open);

  Played().BoneRewardsProperty = BoneRewards(5, true);  // of an older version of the level
  // Five bones don't match the three on offer, so the collected mark counts for nothing and the
  // offered reward is restored.
  CHECK(Chosen() == "main");
  CHECK(Main().RestoredBoneRewards == Main().BoneRewards[0]);

  Played().BoneRewardsProperty = BoneRewards(3, true);
  CHECK(Chosen() == "other");
}

TEST_CASE_FIXTURE(ThreeLevels, "a new feature's lesson goes before that of the win streak, and that before the level") {
  Main().Playfield.emplace_back().ExtraType = Features::Playfield::Data::Cards::CardExtraType::COLOR_CARD;
  Player.TutorialWinStreakFirstProgressLevelAvailable = true;
  Player.TutorialWinStreakSecondProgressLevelAvailable = true;
  // Both win streak flags are set too, yet the colour card's lesson comes first.
  CHECK(Chosen() == "colour");
  Player.TutorialColorCardShown = true;
  // With both flags set the second lesson is expected, with the second flag alone the first.
  CHECK(Chosen() == "FTUE_02");
  CHECK(Chosen(false) == "main");
  Player.TutorialWinStreakFirstProgressLevelAvailable = false;
  CHECK(Chosen() == "FTUE_01");

  Map.Tutorials->FirstSuicideLevel = 1;  // teaches with its own deal, until it is won
  CHECK(Chosen() == "main");
  Played().NumWon = 1;
  // The win would also open the alternative, but a lesson is chosen before that is looked at.
  CHECK(Chosen() == "FTUE_01");
}

TEST_CASE_FIXTURE(ThreeLevels, "a file takes the place of a level of its own map") {
  TestFolder place;
  auto& folder = place.Path;
  Features::Playfield::Data::LevelProperty substitute;
  substitute.Original.Name = "substitute";
  Files::Replace(folder / "SubstituteLevelProperty_2.json", ToJson(substitute));
  // Map index 1 is not the one that holds this level, so the file must change nothing.
  TryApplyEndToEndTestLevelProperties(folder, 1, Map.Levels);
  CHECK(Chosen() == "main");
  TryApplyEndToEndTestLevelProperties(folder, 0, Map.Levels);
  CHECK(Chosen() == "substitute");
}

TEST_CASE("the scroll curve runs smoothly through its keys") {
  MapScrollSplineData spline{{{0, 0}, {1000, 100}, {2000, 0}}};
  CHECK(spline.Interpolate(1000) == 100);
  // Halfway, with slopes 50 and 0 at the two keys, the terms are 0 + 25 + 50 - 18.75.
  CHECK(spline.Interpolate(500) == doctest::Approx(56.25));
  CHECK(spline.Interpolate(1500) == doctest::Approx(56.25));
  CHECK(MapScrollSplineData{{{10, 7}}}.Interpolate(500) == 7);
}

TEST_CASE("a crop's picture is named after its map and its place there") {
  auto firstOfSecondMap = Common::CropType(GetStartCropIndex(Common::MapIndex(1)));
  CHECK(GetCropSpriteName(firstOfSecondMap) == "map2_crop1_cropunlock");
}

TEST_CASE("the league's badge keeps away from the last stone and from the map's edges") {
  MapViewData view;
  view.Crops.push_back({.Levels = {{.PosX = 1000, .PosY = 300}, {.PosX = 1200, .PosY = 500, .IsComingSoon = true}}});
  // The middle is (1100, 400); x is pushed to 1000 + 425 and y is cut to 200.
  CHECK(GetBadgePosition(view) == glm::vec2(1425, 200));
}
