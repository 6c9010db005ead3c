/*
 * Pins down the glade's layout and progress rules with fixed numbers: which map a crop lies on,
 * which row a level lies in, which row is open next and which glade is nearest to its end. The
 * progress case builds on one player whose wins grow step by step, so its checks depend on their
 * order.
 */
#include <doctest/doctest.h>

#include "common/player/queries/CropQueries.h"
#include "common/player/queries/SetToLevel.h"
#include "farm/glade/api/GladeProgress.h"

using namespace Common;
using namespace Features::GoldenGlade;

namespace {
/// Opens the crop's glade and wins its first levels.
void WinInGlade(PlayerData& player, int crop, int levels) {
  auto& record = *player.CropsPlayed.at(size_t(crop));
  for (int row = 0; row < GetGladeNumberOfRows(crop); ++row) SetGladeRowEnabled(record, crop, row);
  // Levels count through the whole glade, not per row. A repeated call only adds wins: 13 after 6
  // leaves the first six won.
  for (int level = 0; level < levels; ++level) record.GladesPlayed.at(size_t(level))->NumWon = 1;
}
}  // namespace

TEST_CASE("crops lie on glade maps, and levels in rows") {
  // Crops outside the range still get a map: -1 falls on the first one and 400 on the last.
  for (auto [crop, map] : {std::pair{-1, 0}, {10, 0}, {11, 1}, {100, 10}, {101, 11}, {400, 11}}) {
    CHECK(GetGladeMapIndexByCropIndex(crop) == map);
  }
  for (auto [crop, level, row] : {std::tuple{0, 0, 0}, {3, 4, 0}, {3, 5, 1}, {3, 13, 3}, {3, 14, 4}, {101, 9, 0}}) {
    CHECK(GetRowIndexForGladeIndex({crop, level}) == row);
  }
  // Crop 0 has a single level, so level 1 is already out of range.
  CHECK_THROWS_AS(GetRowIndexForGladeIndex({0, 1}), ArgumentOutOfRange);
  CHECK(GetLatestGladeMapIndex(MainMapLevelNumber::First) == 1);
}

TEST_CASE("a glade is played row by row, and the one that lacks the fewest wins is the closest to its end") {
  PlayerData player;
  SetProgressToLevel(player, player, MainMapLevelNumber(120), 1);
  CHECK(GetUnlockedButNotCompletedRowIndex(player, 3) == 0);
  WinInGlade(player, 3, 6);
  // Levels 0 to 4 fill row 0 of crop 3, so six wins finish that row and reach one level into row
  // 1.
  CHECK(GetUnlockedButNotCompletedRowIndex(player, 3) == 1);
  CHECK(!IsGladeRowUnlocked(player, 3, 2));
  CHECK(!IsGladeRowUnlocked(player, 90, 0));

  WinInGlade(player, 3, 13);
  WinInGlade(player, 5, 13);
  // Both crops have 13 wins here, and crop 3 is expected.
  CHECK(GetClosestToFinishGladeIndex(player) == 3);
  WinInGlade(player, 3, 15);
  // With all 15 levels won the last row, 4, is still returned, not -1.
  CHECK(GetUnlockedButNotCompletedRowIndex(player, 3) == 4);
  CHECK(GetClosestToFinishGladeIndex(player) == 5);
}
