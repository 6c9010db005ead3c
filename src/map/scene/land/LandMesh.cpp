/*
 * Turns the land's shapes and things into quads of one mesh. AddShape makes points of the flat
 * number list and hands them to the builder for an area, a line or stitches; an area then gets its
 * cloth, drawn over it as stripes or rows of marks that Hatching cuts to the outline. AddThing
 * bends, turns or moves a sprite by the clock and adds it as a picture. Nothing is kept between
 * calls, so the result depends only on the arguments.
 */
#include "map/scene/land/LandMesh.h"

namespace Features::Map::Views {
namespace LandMesh {
using Engine::MeshBuilder;
using Engine::vec2;
using Engine::vec4;
using Points = std::vector<vec2>;

constexpr float kSoftEdge = 1.4f;  // about a pixel: edges fade over it in place of being jagged
constexpr vec4 kCream{1, 0.965f, 0.847f, 1}, kInk{0.294f, 0.169f, 0.247f, 1}, kPine{0.157f, 0.353f, 0.204f, 1};

vec4 WithAlpha(vec4 color, float alpha) { return {Engine::vec3(color), alpha}; }
// A quarter turn counterclockwise where y points up: (1, 0) becomes (0, 1).
vec2 LeftOf(vec2 direction) { return {-direction.y, direction.x}; }
// Equal points have no direction, and normalizing their difference would give NaN, which would
// spread to every vertex made from it.
vec2 Direction(vec2 from, vec2 to) { return from == to ? vec2(1, 0) : glm::normalize(to - from); }
glm::mat2 Turned(float radians) {
  // glm takes matrices column by column, so a positive angle turns counterclockwise.
  return {std::cos(radians), std::sin(radians), -std::sin(radians), std::cos(radians)};
}

/// The side a-b has the first colour, the side c-d the second one.
void AddQuad(MeshBuilder& mesh, vec2 a, vec2 b, vec2 c, vec2 d, vec4 first, vec4 second) {
  auto corner = [](vec2 at, vec4 color) {
    return Engine::Vertex{{at, 0}, MeshBuilder::kPlainUv, Engine::Pack(color), MeshBuilder::kPlain};
  };
  mesh.Quad({corner(a, first), corner(b, first), corner(c, second), corner(d, second)});
}

/// The sprite's pivot comes to `at`.
void AddPicture(MeshBuilder& mesh, const Engine::Sprite& sprite, vec2 at, glm::mat2 shape, vec4 color) {
  std::size_t first = mesh.Vertices.size();
  // Lays the sprite with its pivot at the origin, so that the matrix turns and scales it about the
  // pivot. A pivot of (0.5, 0) and a size of 100 by 60 give the corner (-50, 0).
  vec2 corner = -sprite.Pivot() * sprite.Size();
  Engine::AddSprite(mesh, sprite, {corner, corner + sprite.Size()}, Engine::Pack(color));
  // Touches only the vertices just added; those before them belong to other shapes.
  for (auto& vertex : std::span(mesh.Vertices).subspan(first))
    vertex.Position = {at + shape * vec2(vertex.Position), 0};
}

void AddArea(MeshBuilder& mesh, const Points& outline, vec4 color) {
  std::size_t count = outline.size();
  auto at = [&](std::size_t i) { return outline[i % count]; };
  vec2 low = outline[0], high = outline[0];
  // Sums up twice the signed area, which is above 0 for a counterclockwise outline. A unit square
  // gives 2 or -2, depending on its order.
  float turning = 0;
  for (std::size_t i = 0; i < count; ++i) {
    low = glm::min(low, at(i));
    high = glm::max(high, at(i));
    turning += glm::dot(LeftOf(at(i) - at(0)), at(i + 1) - at(0));
  }
  auto outside = [&](std::size_t i) {
    // The neighbours on both sides give the direction at a corner. Adding count before taking 1
    // away keeps the unsigned index from wrapping at 0.
    return at(i) + LeftOf(Direction(at(i + count - 1), at(i + 1))) * (turning > 0 ? -kSoftEdge : kSoftEdge);
  };
  for (std::size_t i = 0; i < count; i += 2) {
    // Each quad spans two edges from the middle of the bounding box, so the outline must be
    // visible from that point. With 5 points the last quad is middle, 4, 0, 0: a triangle, thanks
    // to the min.
    AddQuad(mesh, (low + high) / 2.f, at(i), at(i + 1), at(std::min(i + 2, count)), color, color);
  }
  // A rim around the outline that fades to nothing. Inner and outer corners are shared by
  // neighbouring quads, so it has no gaps.
  for (std::size_t i = 0; i < count; ++i) {
    AddQuad(mesh, at(i), at(i + 1), outside(i + 1), outside(i), color, WithAlpha(color, 0));
  }
}

/// The first and last step only give the ends their direction, so that the pieces of a long line join without a gap.
void AddLine(MeshBuilder& mesh, const Points& line, const std::vector<float>& widths, vec4 color) {
  auto beside = [&](std::size_t i, float side, float beyond) {
    // The fade lies half inside and half outside the nominal width: a line of 10 is solid up to
    // 4.3 from its middle and gone at 5.7. A single width serves all points.
    float half = widths[std::min(i, widths.size() - 1)] / 2 - kSoftEdge / 2 + beyond;
    return line[i] + LeftOf(Direction(line[i - 1], line[i + 1])) * side * half;
  };
  // Draws from the second point to the last but one; with fewer than four points nothing is drawn.
  for (std::size_t i = 1; i + 2 < line.size(); ++i) {
    AddQuad(mesh, beside(i, 1, 0), beside(i + 1, 1, 0), beside(i + 1, -1, 0), beside(i, -1, 0), color, color);
    for (float side : {1.f, -1.f}) {
      AddQuad(mesh, beside(i, side, 0), beside(i + 1, side, 0), beside(i + 1, side, kSoftEdge),
              beside(i, side, kSoftEdge), color, WithAlpha(color, 0));
    }
  }
}

void AddStitches(MeshBuilder& mesh, const Points& line, float width, vec4 color, const Engine::Sprite& stitch) {
  constexpr float kWidthsApart = 4.75f;
  float length = 0;
  for (std::size_t i = 1; i < line.size(); ++i) length += glm::distance(line[i - 1], line[i]);
  // Rounds to a whole number of stitches and stretches the gaps to fit. At width 4 a line of 100
  // gets 5 of them, 20 apart, the first at 10 and the last at 90.
  float step = length / std::max(1.f, std::round(length / (width * kWidthsApart))), next = step / 2;
  // A width of 0 makes the step 0, and without this check the inner loop would never end.
  for (std::size_t i = 1; i < line.size() && step > 0; ++i) {
    vec2 along = Direction(line[i - 1], line[i]);
    float piece = glm::distance(line[i - 1], line[i]);
    for (; next < piece; next += step) {
      // The columns turn the sprite's x along the line. One scale for both makes its height the
      // line's width and keeps its proportions.
      AddPicture(mesh, stitch, line[i - 1] + along * next, glm::mat2(along, LeftOf(along)) * (width / stitch.Size().y),
                 color);
    }
    // Carries the rest of the gap over the corner, so the spacing runs on evenly along the whole
    // line.
    next -= piece;
  }
}

/// An outline seen along parallel lines, which are numbered by their distance from the origin.
struct Hatching {
  // Held by reference, so the outline must outlive the hatching.
  const Points& Outline;
  vec2 Along;

  std::pair<float, float> Range() const {
    auto [least, most] = std::ranges::minmax(Outline | std::views::transform([&](vec2 p) { return NumberOf(p); }));
    return {least, most};
  }
  /// Where a line within the range enters the outline and where it leaves.
  std::pair<vec2, vec2> Cut(float number) const {
    float enters = INFINITY, leaves = -INFINITY;
    for (std::size_t i = 0; i < Outline.size(); ++i) {
      vec2 from = Outline[i], to = Outline[(i + 1) % Outline.size()];
      float share = (number - NumberOf(from)) / (NumberOf(to) - NumberOf(from));
      // An edge parallel to the line divides by 0. The negated test drops the NaN or infinity that
      // comes of it; the neighbouring edges supply the crossing.
      if (!(share >= 0 && share <= 1)) continue;
      float way = glm::dot(glm::mix(from, to, share), Along);
      // Keeps just the outermost crossings, so the result is one stretch even where the outline is
      // crossed more than twice.
      enters = std::min(enters, way);
      leaves = std::max(leaves, way);
    }
    return {LeftOf(Along) * number + Along * enters, LeftOf(Along) * number + Along * leaves};
  }
  // A distance only when Along has length 1, which is why both users normalize it. It is negative
  // on the other side of the origin.
  float NumberOf(vec2 point) const { return glm::dot(point, LeftOf(Along)); }
};

void AddStripes(MeshBuilder& mesh, const Points& outline, vec2 along, float width, float apart, vec4 color) {
  Hatching hatching{outline, glm::normalize(along)};
  auto band = [&](float from, float to, vec4 first, vec4 second) {
    auto [a, b] = hatching.Cut(from);
    // The second cut is unpacked in reverse, so that the four corners go around the quad and do
    // not cross.
    auto [d, c] = hatching.Cut(to);
    AddQuad(mesh, a, b, c, d, first, second);
  };
  auto [least, most] = hatching.Range();
  // Starts half a spacing inside and stops while the stripe and its fade still fit. With width 11
  // and spacing 24, a range of 0 to 60 gets stripes at 12 and 36.
  for (float at = least + apart / 2; at + width + 2 * kSoftEdge < most; at += apart) {
    band(at - kSoftEdge, at, WithAlpha(color, 0), color);
    band(at, at + width, color, color);
    band(at + width, at + width + kSoftEdge, color, WithAlpha(color, 0));
  }
}

/// Sets the marks in staggered rows.
void AddMarks(MeshBuilder& mesh, const Points& outline, const Engine::Sprite& mark, vec2 apart, vec4 color) {
  Hatching hatching{outline, glm::normalize(vec2(1, 0.12f))};
  auto [least, most] = hatching.Range();
  int row = 0;
  for (float at = least + apart.y; at + apart.y / 2 < most; at += apart.y, ++row) {
    auto [from, to] = hatching.Cut(at);
    // Leaves a full mark's width free at both ends, as marks are not clipped. Odd rows are shifted
    // by half a spacing.
    float start = glm::dot(from, hatching.Along), margin = mark.Size().x, shift = float(row % 2) / 2;
    // Snaps to a grid counted from the origin, not from the outline's edge, so columns keep their
    // stagger where the edge slants. With spacing 44, start 100 and margin 10, an even row begins
    // 32 after the edge (at 132) and an odd one 10 after it (at 110).
    float way = (std::ceil((start + margin) / apart.x - shift) + shift) * apart.x - start;
    for (; way + margin < glm::distance(from, to); way += apart.x) {
      AddPicture(mesh, mark, from + hatching.Along * way, glm::mat2(1), color);
    }
  }
}

void AddCloth(MeshBuilder& mesh, const Points& outline, LandCloth cloth, const LandMarks& marks) {
  switch (cloth) {
    case LandCloth::Plain: return;
    case LandCloth::Sprigs: return AddMarks(mesh, outline, marks.Sprig, {112, 36}, WithAlpha(kPine, 0.13f));
    case LandCloth::Dots: return AddMarks(mesh, outline, marks.Dot, {44, 14}, WithAlpha(kCream, 0.38f));
    case LandCloth::Stripes: return AddStripes(mesh, outline, {1, -0.55f}, 11, 24, WithAlpha(kCream, 0.24f));
    case LandCloth::Cord: return AddStripes(mesh, outline, {1, 0.64f}, 8, 19, WithAlpha(kInk, 0.1f));
    case LandCloth::Checks:
      AddStripes(mesh, outline, {1, 0.7f}, 14, 30, WithAlpha(kCream, 0.2f));
      // The second set crosses the first; both are translucent, so the crossings stand out.
      return AddStripes(mesh, outline, {1, -0.35f}, 12, 26, WithAlpha(kCream, 0.2f));
  }
}
}  // namespace LandMesh

void LandMarks::Describe(Fields<LandMarks>& f) {
  f("stitch", &LandMarks::Stitch);
  f("dot", &LandMarks::Dot);
  f("sprig", &LandMarks::Sprig);
}

void AddShape(Engine::MeshBuilder& mesh, const LandShape& shape, const LandMarks& marks) {
  using namespace LandMesh;
  Points points;
  // A last x without its y is dropped.
  for (std::size_t i = 0; i + 1 < shape.Points.size(); i += 2)
    points.emplace_back(shape.Points[i], shape.Points[i + 1]);
  // The line builders read the first or last width without a check, so a line or stitches without
  // widths must stop here.
  if (points.size() < 2 || (shape.Kind != LandShape::Form::Area && shape.Widths.empty())) return;
  switch (shape.Kind) {
    case LandShape::Form::Area: AddArea(mesh, points, shape.Color); return AddCloth(mesh, points, shape.Cloth, marks);
    case LandShape::Form::Line: return AddLine(mesh, points, shape.Widths, shape.Color);
    case LandShape::Form::Stitches: return AddStitches(mesh, points, shape.Widths.front(), shape.Color, marks.Stitch);
  }
}

void AddThing(Engine::MeshBuilder& mesh, const LandThing& thing, const Engine::Sprite& sprite, Engine::vec4 light,
              double seconds) {
  using namespace LandMesh;
  constexpr float kRound = 2 * std::numbers::pi_v<float>;
  // Grows from 0 to 1 in each period. Neighbours are out of step.
  auto share = [&](double period) { return float(std::fmod(seconds / period + std::abs(thing.X) * 0.0137, 1)); };
  auto wave = [&](double period) { return std::sin(share(period) * kRound); };

  float size = std::abs(thing.Scale);
  vec2 at(thing.X, thing.Y);
  // Only x takes the sign, so a negative scale mirrors a thing but never stands it on its head.
  glm::mat2 shape(thing.Scale, 0, 0, size);
  switch (thing.Moves) {
    using enum LandThing::Motion;
    case Still: break;
    // A shear: points move sideways in proportion to their height above the pivot, so the pivot
    // stays put. At scale 1, a point 300 up sways by 6.6 each way.
    case Sway: shape[1].x = 0.022f * size * wave(4.6); break;
    // The jump of the share from 1 to 0 is a full round and so cannot be seen.
    case Turn: shape = Turned(-share(12) * kRound) * shape; break;
    case Swim:
      at += vec2(12 * wave(9), 1.5f * wave(1.9));
      shape = Turned(0.035f * wave(2.3)) * shape;
      break;
    case Drift: at += vec2(70 * wave(70), 7 * wave(11)); break;
    case Fly:
      at += vec2(90 * wave(31), 10 * wave(5));
      // Squeezes the height to between 0.3 and 1.1 of its size, around the pivot.
      shape[1].y *= 0.7f + 0.4f * wave(0.9);
      break;
    case Smoke:
      shape *= 0.55f + 0.65f * share(4);
      // The alpha is 0 at both ends of the period, which hides the moment when the size falls back
      // from 1.2 to 0.55.
      light.a *= std::sin(share(4) * kRound / 2);
      break;
    case Peck:
      // The high power leaves short, sharp nods: a wave of 0.5 gives almost 0, and only values
      // near 1 turn the thing. Without the max the even power would add a second nod in the
      // negative half. The sign follows the scale, so mirrored things nod the other way.
      shape = Turned(std::copysign(0.3f, thing.Scale) * std::pow(std::max(0.f, wave(3.4)), 12.f)) * shape;
      break;
  }
  AddPicture(mesh, sprite, at, shape, light);
}

}  // namespace Features::Map::Views
