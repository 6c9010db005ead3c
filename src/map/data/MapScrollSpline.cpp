/*
 * Reads the scroll curve's keys and computes its height at a given scroll: it finds the two keys
 * around it, then blends their values and slopes with a cubic.
 */
#include "map/data/MapScrollSpline.h"

namespace Features::Map::Data {

void MapScrollKey::Describe(Fields<MapScrollKey>& f) {
  f("Time", &MapScrollKey::Time);
  f("Value", &MapScrollKey::Value);
}

void MapScrollSplineData::Describe(Fields<MapScrollSplineData>& f) { f("Keys", &MapScrollSplineData::MapScrollKeys); }

void MapScrollSplineScriptableObject::Describe(Fields<MapScrollSplineScriptableObject>& f) {
  f("MapScrollSplineData", &MapScrollSplineScriptableObject::MapScrollSplineData);
}

float MapScrollSplineData::Interpolate(float time) const {
  auto& keys = MapScrollKeys;
  if (keys.size() < 2) return keys.empty() ? 0 : keys.front().Value;
  std::size_t last = keys.size() - 1;
  auto later = std::size_t(std::ranges::upper_bound(keys, time, {}, &MapScrollKey::Time) - keys.begin());
  // Clamped so that a pair of keys exists at the ends too; beyond them u falls below 0 or rises
  // above 1.
  std::size_t to = std::clamp<std::size_t>(later, 1, last), from = to - 1;
  // Half the difference of the neighbours' values; for 0, 100, 0 the slopes are 50, 0 and -50.
  auto tangent = [&](std::size_t i) { return (keys[std::min(i + 1, last)].Value - keys[i ? i - 1 : 0].Value) / 2; };

  float p0 = keys[from].Value, p1 = keys[to].Value, m0 = tangent(from), m1 = tangent(to);
  float u = (time - keys[from].Time) / (keys[to].Time - keys[from].Time);
  return p0 + m0 * u + (3 * p1 - 3 * p0 - 2 * m0 - m1) * u * u + (2 * p0 - 2 * p1 + m0 + m1) * u * u * u;
}

}  // namespace Features::Map::Data
