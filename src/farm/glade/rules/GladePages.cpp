/*
 * Decides which pages of a glade map the player can see and where the arrows lead, from the crops
 * that are finished. A page and a crop differ by the first crop of the map, and the secret glade
 * of crop 0 has a rule of its own.
 */
#include "farm/glade/rules/GladePages.h"

#include "common/player/queries/CropQueries.h"

namespace Features::GoldenGlade {

using Common::ICropDataPart;

bool IsPossibleToPlaySecretGlade(const ICropDataPart& crops, int gladeMapIndex) {
  constexpr int kCropThatRevealsSecretGlade = 2;
  return gladeMapIndex > 0 || AreCropLevelsFinished(crops, kCropThatRevealsSecretGlade);
}

bool CanGladeScrollMoveRight(const ICropDataPart& crops, int cropIndex) {
  return cropIndex < MaxGladeCropIndex && AreCropLevelsFinished(crops, cropIndex + 1);
}

bool IsPyramidVisible(const ICropDataPart& crops, int gladeMapIndex, int cropIndex) {
  // The test for negative crops is needed because -1 is also assigned to map 0.
  if (cropIndex < 0 || GetGladeMapIndexByCropIndex(cropIndex) != gladeMapIndex) return false;
  return cropIndex == 0 ? IsPossibleToPlaySecretGlade(crops, gladeMapIndex) : AreCropLevelsFinished(crops, cropIndex);
}

GladePages GetGladePages(const ICropDataPart& crops, int gladeMapIndex) {
  int finished = 0;
  for (int crop = GetStartGladeCropIndex(gladeMapIndex); crop <= GetEndGladeCropIndexFromAssets(gladeMapIndex);
       ++crop) {
    // The bounds come first, so a crop without a glade is neither queried nor counted.
    finished += crop >= 0 && crop <= MaxGladeCropIndex && AreCropLevelsFinished(crops, crop);
  }
  // This relies on crops being finished in order. On map 0 with only crops 0 and 1 finished, the
  // secret glade is hidden and the count is 2, which gives the single page 1. With only crop 0
  // finished the result is 1 to 0, an empty range.
  return {IsPossibleToPlaySecretGlade(crops, gladeMapIndex) ? 0 : 1, finished - 1};
}

GladeIndexesData GetNearestOpenPage(const ICropDataPart& crops, GladeIndexesData wanted) {
  constexpr GladeIndexesData kFirstPyramid{0, 1};
  auto pages = GetGladePages(crops, wanted.GladeMapIndex);
  // An empty range must be caught before the clamp, which requires its lower bound not to exceed
  // the upper one.
  if (pages.Last < pages.First || wanted.GladeScreenIndex < 0) return kFirstPyramid;
  return {wanted.GladeMapIndex, std::clamp(wanted.GladeScreenIndex, pages.First, pages.Last)};
}

std::optional<GladeIndexesData> GetPageOnNeighbouringMap(const ICropDataPart& crops, GladeIndexesData shown,
                                                         GladeArrowType arrow) {
  auto lastScreenOf = [](int map) { return GetEndGladeCropIndexFromAssets(map) - GetStartGladeCropIndex(map); };
  auto [map, screen] = shown;
  if (arrow == GladeArrowType::Left) {
    // Going left lands on the last page of the previous map, going right on page 0 of the next, so
    // paging runs on without a jump.
    if (screen == 0 && map != 0) return GladeIndexesData{map - 1, lastScreenOf(map - 1)};
  } else if (screen == lastScreenOf(map) && CanGladeScrollMoveRight(crops, GetEndGladeCropIndexFromAssets(map))) {
    return GladeIndexesData{map + 1, 0};
  }
  return std::nullopt;
}

}  // namespace Features::GoldenGlade
