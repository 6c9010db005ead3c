/*
 * Checks the glade's page, arrow, prize and reward rules against small tables of worked cases. One
 * helper completes the main-map crops that open the glades, the other wins levels inside a glade.
 * The prize cases need both, in that order, while the reward cases work on a bare list of prizes.
 */
#include <doctest/doctest.h>

#include "common/finance/RewardTexts.h"
#include "common/player/queries/CropQueries.h"
#include "farm/glade/rules/GladePages.h"
#include "farm/glade/rules/GladePrizes.h"
#include "map/level-start/api/LevelCostUtils.h"

using namespace Common;
using namespace Features::GoldenGlade;

namespace {

/// A player who has finished the crops before this one on the main map.
PlayerData PlayerAtCrop(int crop) {
  PlayerData player;
  // The record has to reach the crop before its entries can be marked. For crop 3 the loop then
  // wins crops 0, 1 and 2.
  ExpandCropsPlayed(player, CropLevelIndex(crop, 0));
  for (auto& finished : player.CropsPlayed | std::views::take(crop)) {
    for (auto& level : finished->LevelsPlayed) {
      level->IsEnabled = true;
      level->NumWon = 1;
    }
  }
  return player;
}

// Enables the glade's rows, then marks its first levels as won. The take stops at the end of the
// list, so a count above the glade's size wins the whole glade.
void WinGladeLevels(PlayerData& player, int crop, int count) {
  auto& record = *player.CropsPlayed[size_t(crop)];
  for (int row = 0; row < GetGladeNumberOfRows(crop); ++row) SetGladeRowEnabled(record, crop, row);
  for (auto& level : record.GladesPlayed | std::views::take(count)) level->NumWon = 1;
}

}  // namespace

TEST_CASE("a glade opens on the nearest page that the player can see") {
  struct Case {
    int AtCrop;
    GladeIndexesData Wanted, Shown;
  };
  // A screen past the end is cut to the last open one: at crop 3, {0, 7} gives {0, 2}. In the
  // cases with a closed or negative map, or a negative screen, the result is screen 1 of map 0.
  for (auto [atCrop, wanted, shown] : {Case{2, {0, 0}, {0, 1}},
                                       {3, {0, 0}, {0, 0}},
                                       {3, {0, -1}, {0, 1}},
                                       {3, {0, 7}, {0, 2}},
                                       {16, {1, 8}, {1, 4}},
                                       {16, {2, 0}, {0, 1}},
                                       {16, {-1, 3}, {0, 1}},
                                       {130, {11, 0}, {0, 1}},
                                       {130, {10, 3}, {10, 0}}}) {
    CAPTURE(atCrop);
    CAPTURE(wanted.GladeScreenIndex);
    auto page = GetNearestOpenPage(PlayerAtCrop(atCrop), wanted);
    CHECK(page.GladeMapIndex == shown.GladeMapIndex);
    CHECK(page.GladeScreenIndex == shown.GladeScreenIndex);
  }
  CHECK(GetScrollXPositionByPage(3, 1080) == -5464);
}

TEST_CASE("arrows lead from a glade map's ends to its neighbours") {
  using enum GladeArrowType;
  struct Case {
    int AtCrop;
    GladeIndexesData From;
    GladeArrowType Arrow;
    GladeIndexesData To;
  };
  constexpr GladeIndexesData kNowhere{-1, -1};
  // Only a map's outermost screens lead on, and only to an open map: screen 10 of map 0 leads to
  // map 1 at crop 12, but not yet at crop 11.
  for (auto [atCrop, from, arrow, to] : {Case{12, {0, 10}, Right, {1, 0}},
                                         {11, {0, 10}, Right, kNowhere},
                                         {12, {0, 9}, Right, kNowhere},
                                         {12, {1, 0}, Left, {0, 10}},
                                         {12, {0, 0}, Left, kNowhere},
                                         {101, {9, 9}, Right, {10, 0}},
                                         {130, {10, 0}, Right, kNowhere}}) {
    CAPTURE(atCrop);
    auto page = GetPageOnNeighbouringMap(PlayerAtCrop(atCrop), from, arrow).value_or(kNowhere);
    CHECK(page.GladeMapIndex == to.GladeMapIndex);
    CHECK(page.GladeScreenIndex == to.GladeScreenIndex);
  }
}

TEST_CASE("each row and the chest are due once, also when no flag was set before") {
  struct Case {
    int Crop, Won, DueLevel;
  };
  // A due level of -1 means that nothing is due. In crop 1 the first row ends at level 4, so five
  // wins make a prize due there, and seven wins still name level 4 because the second row is
  // unfinished.
  for (auto [crop, won, dueLevel] :
       {Case{1, 4, -1}, {1, 5, 4}, {1, 7, 4}, {1, 9, 8}, {1, 14, 13}, {0, 0, -1}, {0, 1, -1}}) {
    CAPTURE(won);
    auto player = PlayerAtCrop(3);
    WinGladeLevels(player, crop, won);
    CHECK(GetLevelOfDuePrize(player, crop).value_or(CropGladeIndex(crop, -1)).Index == dueLevel);
    // Looks the row up at each call, so the second call pays for the row that is current after the
    // further wins.
    auto pay = [&] { SetGladeRowAwarded(player, crop, GetUnlockedButNotCompletedRowIndex(player, crop)); };
    pay();
    CHECK_FALSE(WillGladeRowBeAwarded(player, crop));

    WinGladeLevels(player, crop, 15);
    pay();
    CHECK_FALSE(WillGoldenChestBeAwarded(player, crop));  // another client has paid it, and keeps no flag for it
    SetGoldenChestDue(player, crop);
    CHECK(GetLevelOfDuePrize(player, crop)->Index == GetNumberOfLevelsInGlade(crop) - 1);
    SetGoldenChestAwarded(player, crop);
    CHECK_FALSE(GetLevelOfDuePrize(player, crop));
  }
}

TEST_CASE("of two prizes of one kind a row pays the last and the chest both") {
  GladeRowPrizes prizes{{SkuId::Credits, {{"amount", 500}}},
                        {SkuId::FreeWild, {{"amount", 0}}},
                        {SkuId::Credits, {{"amount", 700}}},
                        {SkuId::TurboHarvest, {{"duration", 3600}}}};
  CHECK(GetGladeRewardData(prizes).Credits == 700);
  CHECK(GetGladeRewardData(prizes).TurboHarvest == 3600);
  // Combine has to merge the two Credits into 500 + 700 = 1200; unmerged, the second would
  // overwrite the first in this map. FreeWild is worth 0 and so yields no entry.
  std::map<RewardSkuId, int> chest;
  for (auto& reward : Combine(GetGladeRewardList(prizes)))
    chest[reward->Kind] = dynamic_cast<RewardWithAmount&>(*reward).Amount;
  CHECK(chest == std::map<RewardSkuId, int>{{RewardSkuId::Credits, 1200}, {RewardSkuId::TurboHarvest, 3600}});

  CHECK(GetGladeRewardList({}).empty());
  CHECK_THROWS_AS(GetRewardAmount({SkuId::Credits, {{"count", 1}}}),
                  Features::Map::Data::LevelCost::LevelCostException);
}
