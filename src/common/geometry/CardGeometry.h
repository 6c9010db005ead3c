#pragma once
#include <array>
#include <glm/vec2.hpp>
#include <span>

// Which card covers which is decided at ties, to the last bit: the order of the single-precision operations below is
// part of the rules. Levels and stored games rely on it.

namespace Tools::MathUtilities {

/// Sine and cosine from a table of 32768 steps to the turn.
namespace DravMath {
float Sin(float radAngle);
float Cos(float radAngle);
}  // namespace DravMath

namespace MathUtility {
using Corners = std::array<glm::vec2, 4>;   ///< left top, left bottom, right bottom, right top, then turned
using Vertices = std::array<glm::vec2, 8>;  ///< a card with its corners cut off

/// What a card's outline follows from.
struct CardShape {
  glm::vec2 Size{0};
  glm::vec2 Position{0};  ///< of the centre
  float Angle = 0;        ///< in radians
  float OuterCollisionMargin = 0;
  float InnerCollisionMargin = 0;
};

Corners GetCorners(glm::vec2 size, glm::vec2 position, float angle);
Vertices CalcVertices(const CardShape& card, float marginFactor = 1);

/// Two outlines overlap or touch. Both are symmetric about their centres.
bool IsPolygonCollisionSymmetric(std::span<const glm::vec2> vertices1, std::span<const glm::vec2> vertices2);
/// Whether two cards may touch at all: the circles around them do.
bool IsEncirclingCollision(glm::vec2 position1, glm::vec2 size1, glm::vec2 position2, glm::vec2 size2);
bool IsCircleCollision(glm::vec2 position1, float radius1, glm::vec2 position2, float radius2);
bool IsCollisionWithCard(glm::vec2 position1, glm::vec2 size1, std::span<const glm::vec2> vertices1,
                         glm::vec2 position2, glm::vec2 size2, std::span<const glm::vec2> vertices2);
bool IsCollisionWithCardRoundedCorners(const CardShape& card1, const CardShape& card2, float marginFactor);
}  // namespace MathUtility
}  // namespace Tools::MathUtilities
