/*
 * Reads the places of a map's stones and answers questions about them: the stone of a level,
 * whether it is still to come, and a point for the badge. Both lookups go through one
 * bounds-checked search, so a level outside the map gives null or false.
 */
#include "map/data/MapViewData.h"

#include "common/player/world/MapIndex.h"

namespace Features::Map::Data {

void LevelViewData::Describe(Fields<LevelViewData>& f) {
  f("LevelNumber", &LevelViewData::LevelNumber);
  f("LevelNumberBase", &LevelViewData::LevelNumberBase);
  f("PosX", &LevelViewData::PosX);
  f("PosY", &LevelViewData::PosY);
  f("IsComingSoon", &LevelViewData::IsComingSoon);
}

void CropViewData::Describe(Fields<CropViewData>& f) {
  f("Id", &CropViewData::Id);
  f("Levels", &CropViewData::Levels);
}

void MapViewData::Describe(Fields<MapViewData>& f) { f("Crops", &MapViewData::Crops); }

void MapViewScriptableObject::Describe(Fields<MapViewScriptableObject>& f) {
  f("MapViewData", &MapViewScriptableObject::MapViewData);
}

static const LevelViewData* FindStone(const MapViewData& view, int mapCropIndex, int levelIndex) {
  // A crop of an earlier map arrives as a negative number, which becomes huge as std::size_t and
  // is out of range.
  auto crop = std::size_t(mapCropIndex), level = std::size_t(levelIndex);
  return crop < view.Crops.size() && level < view.Crops[crop].Levels.size() ? &view.Crops[crop].Levels[level] : nullptr;
}

const LevelViewData* GetLevelViewDataByIndex(const MapViewData& view, int mapIndex,
                                             const Common::CropLevelIndex& level) {
  return FindStone(view, level.CropIndex - Common::GetStartCropIndex(Common::MapIndex(mapIndex)), level.Index);
}

bool CheckIsComingSoon(const MapViewData& view, int levelIndex, int mapCropIndex) {
  auto* stone = FindStone(view, mapCropIndex, levelIndex);
  return stone && stone->IsComingSoon;
}

glm::vec2 GetBadgePosition(const MapViewData& view) {
  constexpr float kMinimumHorizontalOffset = 425, kMaximumVerticalOffset = 200;
  glm::vec2 lastReleased{0}, lastComing{0};
  for (auto& crop : view.Crops) {
    // A stone overwrites the one before of its kind, so the last in the list counts; a kind that
    // doesn't occur stays at (0, 0).
    for (auto& level : crop.Levels) (level.IsComingSoon ? lastComing : lastReleased) = level.Position();
  }
  glm::vec2 between = (lastReleased + lastComing) / 2.f;
  // With stones at (1000, 0) and (2000, 100) the middle (1500, 50) stands, as it is more than 425
  // to the right.
  return {std::max(between.x, lastReleased.x + kMinimumHorizontalOffset),
          std::clamp(between.y, -kMaximumVerticalOffset, kMaximumVerticalOffset)};
}

}  // namespace Features::Map::Data
