#include "common/player/world/MapIndex.h"

namespace Common {

static bool IsFirstOrNone(int map) { return map < 1 || map > static_cast<int>(kLastMapIndex); }

// The first map has 11 crops, the second begins one later and has 9, all others have 10.
int GetStartCropIndex(MapIndex map) {
  int index = static_cast<int>(map);
  return IsFirstOrNone(index) ? 0 : index == 1 ? 11 : index * 10;
}
int GetEndCropIndexFromAssets(MapIndex map) {
  int index = static_cast<int>(map);
  return IsFirstOrNone(index) ? 10 : index * 10 + 9;
}
int GetMapIndexByCropIndex(int cropIndex) {
  constexpr int kAfterLast = 460;  // one level after the last crop, shown on the last map
  if (cropIndex < 0 || cropIndex > kAfterLast) return -1;
  if (cropIndex == kAfterLast) return static_cast<int>(kLastMapIndex);
  return cropIndex <= 10 ? 0 : cropIndex / 10;
}

}  // namespace Common
