/*
 * Holds the outlines of the zones where cards may lie and draws one as a white mesh. PolygonOf
 * gives the points of a zone, Triangulate cuts them into triangles, and DrawSafeZone hands both to
 * the MeshRenderer of the node. OnUpdate repeats this when CurrentSafeZone differs from the zone
 * drawn last.
 */
#include "playfield/presentation/background/PlayfieldSaveZone.h"

#include <numeric>

#include "base/Errors.h"
#include "engine/graphics/SpriteRenderer.h"

namespace Features::Playfield::SaveZone {
using Engine::vec2;

std::vector<vec2> PolygonOf(PolygonPointsSafeZone zone) {
  using enum PolygonPointsSafeZone;
  constexpr float kWest = -1025.1f, kEast = 1025.1f, kFar = 77000.1f, kSouth = -375.1f;
  // The upper edge from west to east: the middle is higher or lower than the sides.
  auto withTop = [](float west, float middle, float east = kEast, float right = 503.1f) -> std::vector<vec2> {
    return {{west, kSouth}, {west, 510.1f}, {-315, 510.1f}, {-315, middle},
            {319, middle},  {319, right},   {east, right},  {east, kSouth}};
  };
  switch (zone) {
    // A GG zone lowers the middle from 660.1 to 450.9, below both sides. That makes a notch with
    // inward corners, so a simple fan of triangles from one corner wouldn't do in general.
    case ORIGINAL: return withTop(kWest, 660.1f);
    case ORIGINAL_GG: return withTop(kWest, 450.9f);
    case SNB: return withTop(-595.1f, 660.1f);
    case SNB_GG: return withTop(-595.1f, 450.9f);
    case EAST_SIDE_SCROLL: return {{kWest, kSouth}, {kWest, 490.1f}, {kFar, 490.1f}, {kFar, kSouth}};
    case EAST_SIDE_SCROLL_GG:
      return {{kWest, kSouth}, {kWest, 510.1f}, {-315, 510.1f}, {-315, 450.9f},
              {319, 450.9f},   {kFar, 450.9f},  {kFar, kSouth}};
    case WEST_SIDE_SCROLL: return {{-76999.9f, kSouth}, {-76999.9f, 490.1f}, {kEast, 490.1f}, {kEast, kSouth}};
    case WEST_SIDE_SCROLL_GG:
      return {{-76999.9f, kSouth}, {-76999.9f, 450.9f}, {-315, 450.9f}, {319, 450.9f},
              {319, 503.1f},       {kEast, 490.1f},     {kEast, kSouth}};
    case LADDER:
    case LADDER_GG:
      return {{kWest, kSouth}, {kWest, 510.1f}, {-315, 510.1f}, {-315, 580.1f}, {-126, 580.1f},  {-126, 459},
              {131, 459},      {131, 580.1f},   {319, 580.1f},  {319, 503.1f},  {kEast, 503.1f}, {kEast, kSouth}};
  }
  // A number cast to the enum can lie outside the listed zones; it ends here instead of yielding
  // an empty polygon.
  throw ArgumentOutOfRange("CurrentSafeZone", std::to_string(int(zone)));
}

// Positive when a, b, c turn one way, negative for the other, and 0 when they lie on one line.
static float Cross(vec2 a, vec2 b, vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

std::vector<int> Triangulate(const std::vector<vec2>& polygon) {
  float area = 0;
  for (size_t i = 0; i < polygon.size(); ++i) area += Cross({0, 0}, polygon[i], polygon[(i + 1) % polygon.size()]);
  // The sign of the area tells which way the points run. The zones above run up the west side
  // first and give -1; multiplying by it lets the tests below work for both directions.
  float turn = area < 0 ? -1 : 1;

  std::vector<int> left(polygon.size()), corners;
  std::iota(left.begin(), left.end(), 0);
  auto at = [&](size_t i) { return polygon[size_t(left[i % left.size()])]; };
  // A corner is an ear when it turns outwards and no other point lies within it.
  auto isEar = [&](size_t i) {
    vec2 a = at(i), b = at(i + 1), c = at(i + 2);
    // A straight corner gives 0 and is no ear. WEST_SIDE_SCROLL_GG has one at x = -315, which has
    // to wait until its neighbours are cut away.
    if (turn * Cross(a, b, c) <= 0) return false;
    // Starts behind the three corners of the ear itself and stops before coming round to them;
    // with three corners left there is nothing to check.
    for (size_t other = i + 3; other < i + left.size(); ++other) {
      vec2 p = at(other);
      if (turn * Cross(a, b, p) >= 0 && turn * Cross(b, c, p) >= 0 && turn * Cross(c, a, p) >= 0) return false;
    }
    return true;
  };
  // tried counts the corners refused since the last cut. When a whole round finds no ear, the loop
  // ends with the triangles found so far instead of running forever. Fewer than three points give
  // no triangles.
  for (size_t i = 0, tried = 0; left.size() > 2 && tried <= left.size(); ++i, ++tried) {
    if (!isEar(i)) continue;
    // The triangle is stored before the erase, which shifts the places in left. Its entries are
    // places in the original polygon, not in left.
    for (size_t corner : {i, i + 1, i + 2}) corners.push_back(left[corner % left.size()]);
    // Only the tip of the ear goes; its two neighbours are now joined by an edge.
    left.erase(left.begin() + std::ptrdiff_t((i + 1) % left.size()));
    // The cut changed the neighbours, so corners refused earlier may be ears now.
    tried = 0;
  }
  return corners;
}

void PlayfieldSaveZone::Describe(Fields<PlayfieldSaveZone>& f) {
  f("CurrentSafeZone", &PlayfieldSaveZone::CurrentSafeZone);
}

void PlayfieldSaveZone::DrawSafeZone() {
  auto polygon = PolygonOf(CurrentSafeZone);
  Engine::MeshBuilder mesh;
  // Points are added in the order of the polygon, so the corners from Triangulate serve as vertex
  // numbers of the mesh.
  for (auto point : polygon) {
    mesh.Add({{point, 0}, Engine::MeshBuilder::kPlainUv, Engine::Pack({1, 1, 1, 1}), Engine::MeshBuilder::kPlain});
  }
  auto corners = Triangulate(polygon);
  for (size_t i = 0; i < corners.size(); i += 3) mesh.Triangle(corners[i], corners[i + 1], corners[i + 2]);
  Owner().GetOrAdd<Engine::MeshRenderer>().SetMesh(std::move(mesh));
  // Without this, OnUpdate would build the mesh anew each time it runs while the zone differs from
  // the remembered one.
  _currentDrawedSafeZone = CurrentSafeZone;
}
void PlayfieldSaveZone::OnUpdate() {
  if (CurrentSafeZone != _currentDrawedSafeZone) DrawSafeZone();
}

}  // namespace Features::Playfield::SaveZone
