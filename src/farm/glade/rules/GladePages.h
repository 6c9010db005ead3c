#pragma once
#include "farm/glade/api/GladeProgress.h"

// A glade map is a row of pages, one for each finished crop.

namespace Features::GoldenGlade {

/// Its value is the step from page to page.
enum class GladeArrowType { Left = -1, Right = 1 };

namespace GladeScrollConfig {
inline constexpr float PyramidsOffset = 400;                ///< canvas units between two pages
inline constexpr float ScrollMoveAdditionalOffset = -1024;  ///< the scroll position of the first page
inline constexpr float DefaultScrollMoveDuration = 0.5f;    ///< seconds for a whole page
}  // namespace GladeScrollConfig

/// On the first glade map the secret glade stays hidden until the third crop is finished.
bool IsPossibleToPlaySecretGlade(const Common::ICropDataPart& crops, int gladeMapIndex);
/// The next crop has a glade and is finished.
bool CanGladeScrollMoveRight(const Common::ICropDataPart& crops, int cropIndex);
bool IsPyramidVisible(const Common::ICropDataPart& crops, int gladeMapIndex, int cropIndex);

/// The screens of a glade map that the player can turn to, both ends included. A screen's crop is the map's first
/// crop plus the screen's index.
struct GladePages {
  int First = 0, Last = 0;
  bool Contains(int screen) const { return screen >= First && screen <= Last; }
};
GladePages GetGladePages(const Common::ICropDataPart& crops, int gladeMapIndex);
/// The nearest screen that the player can see; the first pyramid for a map that has none.
GladeIndexesData GetNearestOpenPage(const Common::ICropDataPart& crops, GladeIndexesData wanted);
/// Where an arrow leads from the first or last screen of a glade map; none on the other screens.
std::optional<GladeIndexesData> GetPageOnNeighbouringMap(const Common::ICropDataPart& crops, GladeIndexesData shown,
                                                         GladeArrowType arrow);
/// Only a swipe leads to the secret glade.
inline bool IsLeftArrowVisible(GladeIndexesData shown) {
  return shown.GladeScreenIndex > 1 || shown.GladeMapIndex != 0;
}

inline float GetDistanceBetweenPyramids(float canvasWidth) { return canvasWidth + GladeScrollConfig::PyramidsOffset; }
inline float GetScrollXPositionByPage(int page, float canvasWidth) {
  return GladeScrollConfig::ScrollMoveAdditionalOffset - GetDistanceBetweenPyramids(canvasWidth) * float(page);
}

}  // namespace Features::GoldenGlade
