/*
 * Unfolds short runs into tables of levels per crop while compiling, and gets the size of a map or
 * of the whole progress by adding up a stretch of them.
 */
#include "common/player/world/GameConstants.h"

namespace Common::GameConstants {
namespace {
struct Run {
  int LastCrop, Levels;
};

// Each run goes on where the one before ended, so {13, 20} after {2, 15} gives crops 3 to 13 20
// levels each. Runs must ascend, and one past the table's end doesn't compile.
template <size_t Crops>
consteval auto Expand(std::initializer_list<Run> runs) {
  std::array<int, Crops> levels{};
  int crop = 0;
  for (auto& run : runs) {
    for (; crop <= run.LastCrop; ++crop) levels[size_t(crop)] = run.Levels;
  }
  return levels;
}
constexpr auto kProgress = Expand<461>({{0, 4}, {1, 7}, {2, 15}, {13, 20}, {16, 25}, {17, 20}, {459, 25}, {460, 1}});
constexpr auto kGlade = Expand<101>({{0, 1}, {100, 15}});

int SumOfLevels(int firstCrop, int lastCrop) {
  int sum = 0;
  for (int crop = firstCrop; crop <= lastCrop; ++crop) sum += kProgress.at(size_t(crop));
  return sum;
}
}  // namespace

std::span<const int> ProgressLevelsPerCrop() { return kProgress; }
std::span<const int> GladeLevelsPerCrop() { return kGlade; }

// 461 entries give 459, which leaves out the single level at 460.
int GetLastIntegratedCrop() { return int(kProgress.size()) - 2; }
int GetMaxProgressCropIndex(int playerDataMaxCropIndex) {
  return playerDataMaxCropIndex < 1 ? GetLastIntegratedCrop()
                                    : std::min(playerDataMaxCropIndex, GetLastIntegratedCrop());
}
MainMapLevelNumber GetMaxNumberOfProgressLevels(int playerDataMaxCropIndex) {
  return MainMapLevelNumber(SumOfLevels(0, GetMaxProgressCropIndex(playerDataMaxCropIndex)));
}
// The first map has crops 0 to 10: 4 + 7 + 15 + 8 * 20 = 186 levels.
int CalculateProgressPerMap(MapIndex map) {
  return SumOfLevels(GetStartCropIndex(map), GetEndCropIndexFromAssets(map));
}

}  // namespace Common::GameConstants
