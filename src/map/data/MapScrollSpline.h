#pragma once
#include "base/Fields.h"

namespace Features::Map::Data {

struct MapScrollKey {
  float Time = 0;   ///< how far the map is scrolled
  float Value = 0;  ///< how far the view is lifted there
  static void Describe(Fields<MapScrollKey>& f);
};

/// The curve along which the view rises and falls as the map is scrolled.
struct MapScrollSplineData {
  std::vector<MapScrollKey> MapScrollKeys;  ///< by rising time

  /// A Catmull-Rom spline through the keys. Beyond them the first and last stretch go on.
  float Interpolate(float time) const;
  static void Describe(Fields<MapScrollSplineData>& f);
};

/// The asset "MapScrollSpline_1".
struct MapScrollSplineScriptableObject {
  Data::MapScrollSplineData MapScrollSplineData;
  static void Describe(Fields<MapScrollSplineScriptableObject>& f);
};

}  // namespace Features::Map::Data
