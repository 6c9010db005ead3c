#pragma once

namespace Common {

/// The 46 maps, MAP_1 to MAP_46, by their places from 0. Labels and asset keys count them from 1.
enum class MapIndex : int {};
constexpr MapIndex kLastMapIndex{45};

// A map holds a run of crops. What is no map has the first map's.
int GetStartCropIndex(MapIndex map);
int GetEndCropIndexFromAssets(MapIndex map);
/// -1 when no map holds the crop.
int GetMapIndexByCropIndex(int cropIndex);

}  // namespace Common
