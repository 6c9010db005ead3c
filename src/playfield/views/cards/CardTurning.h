#pragma once
#include <numbers>

#include "engine/motion/Tween.h"

// Turning a card's two roots, with its angle kept in step.

namespace Features::Playfield {
inline constexpr float kPi = std::numbers::pi_v<float>;
}

namespace Features::Playfield::Views {
class CardView;

namespace Extension {
/// The cosine of the angle at which the camera sees the front of a node; below 0 it sees the back.
float CalculateAngleToCamera(const Engine::Node& camera, const Engine::Node& target);
/// The direction from the second point to the first in the plane of the table: 0 to 2 pi.
float GetAngle2D(Engine::vec3 vec1, Engine::vec3 vec2);

/// Puts a card at an angle at once.
void SetAngle(CardView& card, Engine::vec3 angle);
/// A hop towards the middle of the board and back: of a card that doesn't fit, and of the frog on it.
Task<> ShakeAsUnplayable(Engine::Link<Engine::Node> node, CancellationToken token);

// These turn the card from one angle to another, in radians. XY and Z turn only one of the roots.
Engine::Tween RotateInRadLikeInDravSpaceXYZ(CardView& card, Engine::vec3 from, Engine::vec3 to, float duration);
Engine::Tween RotateInRadLikeInDravSpaceXY(CardView& card, Engine::vec3 from, Engine::vec3 to, float duration);
Engine::Tween RotateInRadLikeInDravSpaceZ(CardView& card, Engine::vec3 from, Engine::vec3 to, float duration);
}  // namespace Extension

}  // namespace Features::Playfield::Views
