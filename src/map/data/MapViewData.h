#pragma once
#include <glm/vec2.hpp>

#include "common/player/records/CropRecords.h"

// Where things stand on a map, in units of the world.

namespace Features::Map::Data {

struct LevelViewData {
  std::int32_t LevelNumber = 0, LevelNumberBase = 0;
  float PosX = 0, PosY = 0;
  bool IsComingSoon = false;  ///< the stone stands for levels that are not released yet

  /// Counted from 1 over all maps; 0: the stone has none.
  int Number() const { return LevelNumber + LevelNumberBase; }
  glm::vec2 Position() const { return {PosX, PosY}; }
  static void Describe(Fields<LevelViewData>& f);
};

struct CropViewData {
  std::string Id;
  std::vector<LevelViewData> Levels;
  static void Describe(Fields<CropViewData>& f);
};

struct WheelViewData {
  float PosX = 0, PosY = 0;
  std::int32_t WheelNumber = 0;  ///< counted from 1 on each map
  float Scale = 0;
};

/// A spot for the dog or the piggy.
struct ViewScaleTransform {
  float PosX = 0, PosY = 0, ScaleFactor = 0;
  ViewScaleTransform operator-(const ViewScaleTransform& other) const { return {PosX - other.PosX, PosY - other.PosY}; }
  float GetVectorPositionLength() const { return std::hypot(PosX, PosY); }
};

/// The asset has the crops with the numbers of their levels. MapViewHolder adds all places from the map's object.
struct MapViewData {
  std::vector<CropViewData> Crops;
  std::vector<WheelViewData> Wheels;
  std::vector<ViewScaleTransform> Zav, Piggy;
  static void Describe(Fields<MapViewData>& f);
};

/// The asset "MapView_1".
struct MapViewScriptableObject {
  Data::MapViewData MapViewData;
  static void Describe(Fields<MapViewScriptableObject>& f);
};

enum class StoneViewType { Blue, Cerulean, Smalt };

namespace Crops {
/// The look of a crop whose levels are all won.
enum class CropState : int {
  None,
  Small,    ///< waits for the next harvest
  Full,     ///< the harvest is ready
  Harvest,  ///< is being harvested
};
}  // namespace Crops

/// None for a level that is not on this map.
const LevelViewData* GetLevelViewDataByIndex(const MapViewData& view, int mapIndex,
                                             const Common::CropLevelIndex& level);
/// The crop is counted from the map's first. False for a level that is not there.
bool CheckIsComingSoon(const MapViewData& view, int levelIndex, int mapCropIndex);
/// Where the masters league's badge stands: between the last level and the stone of those to come.
glm::vec2 GetBadgePosition(const MapViewData& view);

}  // namespace Features::Map::Data
