/*
 * Decides whether two cards cover each other, from cheap tests to dear ones. Circles around the
 * cards rule out distant pairs, then the outlines with eight corners go through a separating-axis
 * test, with the edges of one card and then of the other. The test for rounded corners also
 * accepts close pairs early, by circles inside the cards. Corners are turned with a sine table
 * that is filled at first use and only read afterwards.
 */
#include "common/geometry/CardGeometry.h"

#include <limits>
#include <numbers>

using glm::vec2;

namespace Tools::MathUtilities {
namespace {
constexpr int kSteps = 16384;  // to half a turn
constexpr float kStepsPerRadian = 5215.18896484375f;

const std::array<float, kSteps>& SinTable() {
  static const auto table = [] {
    std::array<float, kSteps> sines;
    for (int i = 0; i < kSteps; ++i) sines[i] = float(std::sin(i * std::numbers::pi / kSteps));
    return sines;
  }();
  return table;
}

// Rounds to the nearest step. Negative angles are rounded by their size and taken from a full
// turn: -0.0001 gives 32768 - 1 = 32767. The result may lie outside one turn, since SineAt masks
// it.
int StepOf(float angle) {
  if (angle >= 0) return int(angle * kStepsPerRadian + 0.5f);
  return 2 * kSteps - int(0.5f - angle * kStepsPerRadian);
}

// The table holds half a turn, and the bit above it marks the negative half. Step 24576, three
// quarters of a turn, reads entry 8192 and gives -1.
float SineAt(int step) {
  float sine = SinTable()[step & (kSteps - 1)];
  return step & kSteps ? -sine : sine;
}

/// Whether a line at right angles to one of the first polygon's edges parts the two.
bool IsParted(std::span<const vec2> vertices1, std::span<const vec2> vertices2) {
  // The other half of the edges is parallel to these.
  for (size_t i = 0; i < vertices1.size() / 2; ++i) {
    vec2 edge = vertices1[(i + 1) % vertices1.size()] - vertices1[i];
    float length = std::sqrt(edge.x * edge.x + edge.y * edge.y);
    // Cards without margins have doubled corners, hence edges of no length. Their zero normal
    // projects all points to 0, which never parts anything, and avoids a division by zero.
    vec2 normal = length > 0.00001f ? vec2(-edge.y / length, edge.x / length) : vec2(0);
    struct Range {
      float Min = std::numeric_limits<float>::max(), Max = -std::numeric_limits<float>::max();
    };
    auto project = [&](std::span<const vec2> points) {
      Range range;
      for (vec2 point : points) {
        float at = normal.x * point.x + normal.y * point.y;
        range = {std::min(range.Min, at), std::max(range.Max, at)};
      }
      return range;
    };
    Range first = project(vertices1), second = project(vertices2);
    // Strictly less, so outlines that just touch are not parted and collide.
    if (first.Max < second.Min || second.Max < first.Min) return true;
  }
  return false;
}

float InnerRadius(const MathUtility::CardShape& card) {
  return std::min(card.Size.x - 2 * card.OuterCollisionMargin, card.Size.y - card.OuterCollisionMargin) * 0.5f;
}
}  // namespace

float DravMath::Sin(float radAngle) { return SineAt(StepOf(radAngle)); }
// A cosine is the sine a quarter turn, 8192 steps, further on.
float DravMath::Cos(float radAngle) { return SineAt((StepOf(radAngle) & (2 * kSteps - 1)) + kSteps / 2); }

MathUtility::Corners MathUtility::GetCorners(vec2 size, vec2 position, float angle) {
  float cos = DravMath::Cos(angle), sin = DravMath::Sin(angle);
  vec2 half = size * 0.5f;
  // Adding the position and taking it away again is not idle: it rounds the half sizes as the
  // rules expect. Shortening it to -half.x could change ties.
  float left = (position.x - half.x) - position.x, right = (half.x + position.x) - position.x;
  float top = (half.y + position.y) - position.y, bottom = (position.y - half.y) - position.y;
  auto turned = [&](float x, float y) {
    return vec2((position.x + x * cos) - y * sin, y * cos + (position.y + x * sin));
  };
  return {turned(left, top), turned(left, bottom), turned(right, bottom), turned(right, top)};
}

MathUtility::Vertices MathUtility::CalcVertices(const CardShape& card, float marginFactor) {
  // Margins come off the whole size, so each side moves in by half of one. The factor scales only
  // the inner margin, which sets how much of the corners is cut.
  float inner = card.InnerCollisionMargin * marginFactor, outer = card.OuterCollisionMargin;
  auto a = GetCorners({card.Size.x - outer, card.Size.y - inner}, card.Position, card.Angle);
  auto b = GetCorners({card.Size.x - inner, card.Size.y - outer}, card.Position, card.Angle);
  // The first four edges point in the four directions that the outline's sides have.
  return {a[0], b[0], b[1], a[1], a[2], b[2], b[3], a[3]};
}

bool MathUtility::IsPolygonCollisionSymmetric(std::span<const vec2> vertices1, std::span<const vec2> vertices2) {
  return !IsParted(vertices1, vertices2) && !IsParted(vertices2, vertices1);
}

bool MathUtility::IsEncirclingCollision(vec2 position1, vec2 size1, vec2 position2, vec2 size2) {
  auto radius = [](vec2 size) { return std::sqrt(size.y * size.y * 0.25f + size.x * size.x * 0.25f); };
  vec2 way = position1 - position2;
  return std::sqrt(way.x * way.x + way.y * way.y) <= radius(size1) + radius(size2);
}

// Compares squares, which saves the root. Circles that only touch do not collide here, unlike in
// IsEncirclingCollision.
bool MathUtility::IsCircleCollision(vec2 position1, float radius1, vec2 position2, float radius2) {
  vec2 way = position2 - position1;
  float reach = radius1 + radius2;
  return way.x * way.x + way.y * way.y < reach * reach;
}

bool MathUtility::IsCollisionWithCard(vec2 position1, vec2 size1, std::span<const vec2> vertices1, vec2 position2,
                                      vec2 size2, std::span<const vec2> vertices2) {
  return IsEncirclingCollision(position1, size1, position2, size2) && IsPolygonCollisionSymmetric(vertices1, vertices2);
}

bool MathUtility::IsCollisionWithCardRoundedCorners(const CardShape& card1, const CardShape& card2,
                                                    float marginFactor) {
  if (!IsEncirclingCollision(card1.Position, card1.Size, card2.Position, card2.Size)) return false;
  // Overlapping inner circles settle it without building outlines. This step does not depend on
  // marginFactor.
  if (IsCircleCollision(card1.Position, InnerRadius(card1), card2.Position, InnerRadius(card2))) return true;
  return IsPolygonCollisionSymmetric(CalcVertices(card1, marginFactor), CalcVertices(card2, marginFactor));
}

}  // namespace Tools::MathUtilities
