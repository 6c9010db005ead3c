/*
 * Answers where a crop's glade lies and how its levels fall into rows, from fixed tables and the
 * level counts in GameConstants. The row functions build on GetNumberOfLevelsInGlade, so a crop
 * without a count has no rows.
 */
#include "farm/glade/api/GladeLayout.h"

#include "common/player/world/GameConstants.h"

namespace Features::GoldenGlade {

static constexpr int kFirstCrops[MaxGladeMapIndex + 1] = {0, 11, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110};
static constexpr int kLastCrops[MaxGladeMapIndex + 1] = {10, 19, 29, 39, 49, 59, 69, 79, 89, 99, 100, 119};
// Five rows of 5, 4, 3, 2 and 1 levels, 15 in all.
static constexpr std::array<GladeRow, MaxRowsInPyramid> kRows = {{{0, 4}, {5, 8}, {9, 11}, {12, 13}, {14, 14}}};

static bool IsGladeMap(int mapIndex) { return mapIndex >= 0 && mapIndex <= MaxGladeMapIndex; }

int GetStartGladeCropIndex(int mapIndex) { return IsGladeMap(mapIndex) ? kFirstCrops[mapIndex] : -1; }
int GetEndGladeCropIndexFromAssets(int mapIndex) { return IsGladeMap(mapIndex) ? kLastCrops[mapIndex] : -1; }

int GetGladeMapIndexByCropIndex(int cropIndex) {
  // Finds the first map whose last crop isn't below the given one, so the table must ascend: crop
  // 15 gives map 1. The search leaves out the last entry, so crops above 100 end at map 11.
  return int(std::lower_bound(kLastCrops, kLastCrops + MaxGladeMapIndex, cropIndex) - kLastCrops);
}

int GetNumberOfLevelsInGlade(int cropIndex) {
  auto levels = Common::GameConstants::GladeLevelsPerCrop();
  return cropIndex >= 0 && cropIndex < int(levels.size()) ? levels[size_t(cropIndex)] : -1;
}

int GetGladeNumberOfRows(int cropIndex) {
  switch (GetNumberOfLevelsInGlade(cropIndex)) {
    case MaxLevelsInPyramid: return MaxRowsInPyramid;
    case SecretGladeLevelNumber: return MinRowsInPyramid;
    default: return 0;
  }
}

GladeRow GetGladeRow(int cropIndex, int rowIndex) {
  return GetGladeNumberOfRows(cropIndex) == MaxRowsInPyramid ? kRows.at(size_t(rowIndex)) : GladeRow();
}

int GetRowIndexForGladeIndex(const Common::CropGladeIndex& index) {
  int levels = GetNumberOfLevelsInGlade(index.CropIndex);
  if (levels < 0) return 0;
  if (index.Index >= levels) {
    auto level = std::to_string(index.Index);
    throw ArgumentOutOfRange("index", level, "Glade Level Index is wrong -> levelIndex " + level);
  }
  // The last row is what remains when no earlier one fits: level 10 is in row 2, level 14 falls
  // through to row 4, and the secret glade skips the loop and gives 0.
  int lastRow = GetGladeNumberOfRows(index.CropIndex) - 1;
  for (int row = 0; row < lastRow; ++row) {
    if (kRows[size_t(row)].First <= index.Index && index.Index <= kRows[size_t(row)].Last) return row;
  }
  return lastRow;
}

}  // namespace Features::GoldenGlade
