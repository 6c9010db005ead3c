/*
 * Pins down the geometry where a small change would show: at table steps, at cut corners and at
 * distances just inside and just outside of touching. Sines are compared exactly, since ties
 * between cards hang on the last bit; cosines and outline corners only approximately.
 */
#include "common/geometry/CardGeometry.h"

#include <doctest/doctest.h>

#include <numbers>

using namespace Tools::MathUtilities;
using glm::vec2;

TEST_CASE("sine and cosine come from the table") {
  constexpr float kPi = std::numbers::pi_v<float>;
  struct {
    float Angle, Sine, Cosine;
  } cases[] = {{0, 0, 1},         {kPi / 2, 1, 0},
               {-kPi / 2, -1, 0}, {kPi, 0, -1},
               {2 * kPi, 0, 1},   {0.0001f, 0.00019174760f, 1},
               {0.00005f, 0, 1},  {-0.0001f, -0.00019174760f, 1},
               {100 * kPi, 0, 1}};
  for (auto& c : cases) {
    CAPTURE(c.Angle);
    CHECK(DravMath::Sin(c.Angle) == c.Sine);
    CHECK(DravMath::Cos(c.Angle) == doctest::Approx(c.Cosine));
  }
}

TEST_CASE("a card's outline has its corners cut off") {
  auto outline =
      MathUtility::CalcVertices({.Size = {2, 3}, .OuterCollisionMargin = 0.4f, .InnerCollisionMargin = 0.2f});
  // The halves of 2 - 0.4 and 3 - 0.2 give the corners at 0.8 and 1.4, those of 2 - 0.2 and 3 -
  // 0.4 the ones at 0.9 and 1.3.
  vec2 expected[] = {{-.8, 1.4}, {-.9, 1.3}, {-.9, -1.3}, {-.8, -1.4}, {.8, -1.4}, {.9, -1.3}, {.9, 1.3}, {.8, 1.4}};
  for (int i = 0; i < 8; ++i) {
    CHECK(outline[i].x == doctest::Approx(expected[i].x));
    CHECK(outline[i].y == doctest::Approx(expected[i].y));
  }
}

TEST_CASE("cards that touch collide") {
  auto collide = [](const MathUtility::CardShape& one, const MathUtility::CardShape& other) {
    return MathUtility::IsCollisionWithCard(one.Position, one.Size, MathUtility::CalcVertices(one), other.Position,
                                            other.Size, MathUtility::CalcVertices(other));
  };
  constexpr float kQuarter = std::numbers::pi_v<float> / 2;
  CHECK(collide({.Size = {2, 3}}, {.Size = {2, 3}, .Position = {2, 0}}));
  CHECK_FALSE(collide({.Size = {2, 3}}, {.Size = {2, 3}, .Position = {2.001f, 0}}));
  // The turned card reaches 1.5 sideways and the upright one 1, so they touch at a distance of
  // 2.5.
  CHECK(collide({.Size = {2, 3}}, {.Size = {2, 3}, .Position = {2.4f, 0}, .Angle = kQuarter}));
  CHECK_FALSE(collide({.Size = {2, 3}}, {.Size = {2, 3}, .Position = {2.6f, 0}, .Angle = kQuarter}));
  // Corner to corner: whole rectangles would overlap, cut corners do not.
  CHECK_FALSE(collide(
      {.Size = {180, 280}, .OuterCollisionMargin = 3.1f, .InnerCollisionMargin = 20.1f},
      {.Size = {180, 280}, .Position = {172, 272}, .OuterCollisionMargin = 3.1f, .InnerCollisionMargin = 20.1f}));
  // With the margins above, each outline reaches x + y = 88.45 + 129.95 = 218.4 from its centre.
  // Both together reach 436.8, short of the 444 between the centres. Whole rectangles overlap by 8
  // each way.
  CHECK(collide({.Size = {180, 280}}, {.Size = {180, 280}, .Position = {172, 272}}));
}

TEST_CASE("circles: around the cards touching counts, inside them it does not") {
  // A card of 6 by 8 has a half diagonal of 5, so the circles touch at 10.
  CHECK(MathUtility::IsEncirclingCollision({0, 0}, {6, 8}, {10, 0}, {6, 8}));
  CHECK_FALSE(MathUtility::IsEncirclingCollision({0, 0}, {6, 8}, {10.01f, 0}, {6, 8}));
  CHECK_FALSE(MathUtility::IsCircleCollision({0, 0}, 5, {10, 0}, 5));
  CHECK(MathUtility::IsCircleCollision({0, 0}, 5, {9.99f, 0}, 5));
  MathUtility::CardShape card{.Size = {2, 3}}, near = card, far = card;
  near.Position = {1.9f, 0};
  far.Position = {2.1f, 0};
  CHECK(MathUtility::IsCollisionWithCardRoundedCorners(card, near, 1));
  CHECK_FALSE(MathUtility::IsCollisionWithCardRoundedCorners(card, far, 1));
}
