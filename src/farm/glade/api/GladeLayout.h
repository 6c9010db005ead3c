#pragma once
#include "common/player/records/CropRecords.h"

// The fixed geography of the Golden Glades. A glade map holds a run of crops; a crop's glade is a pyramid of levels
// whose row 0 is the widest. The first crop's glade is the secret one, of a single level.

namespace Features::GoldenGlade {

inline constexpr int MaxGladeMapIndex = 11, MaxGladeCropIndex = 100;
inline constexpr int MaxRowsInPyramid = 5, MaxLevelsInPyramid = 15, MinRowsInPyramid = 1, SecretGladeLevelNumber = 1;

// -1 for what is no glade map.
int GetStartGladeCropIndex(int mapIndex);
int GetEndGladeCropIndexFromAssets(int mapIndex);
/// The last map for crops that have no glade.
int GetGladeMapIndexByCropIndex(int cropIndex);

/// Gives -1 for a crop without a glade.
int GetNumberOfLevelsInGlade(int cropIndex);
int GetGladeNumberOfRows(int cropIndex);

/// The levels of a row, both ends included.
struct GladeRow {
  int First = 0, Last = 0;
};
/// Fails for a row that a pyramid doesn't have.
GladeRow GetGladeRow(int cropIndex, int rowIndex);
/// Fails with ArgumentOutOfRange for a level beyond its glade.
int GetRowIndexForGladeIndex(const Common::CropGladeIndex& index);

}  // namespace Features::GoldenGlade
