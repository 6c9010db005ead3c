#include "playfield/views/cards/CardTurning.h"

#include <glm/geometric.hpp>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "common/scene/DravSpace.h"
#include "playfield/views/cards/CardView.h"

namespace Features::Playfield::Views {
using Common::SpaceExtension::RotateInRadLikeInDravSpace;
using Engine::Link;
using Engine::Tween;
using Engine::vec2;
using Engine::vec3;

float Extension::CalculateAngleToCamera(const Engine::Node& camera, const Engine::Node& target) {
  vec3 towards = glm::normalize(camera.WorldPosition() - target.WorldPosition());
  return glm::dot(towards, -glm::normalize(vec3(target.World()[2])));
}

float Extension::GetAngle2D(vec3 vec1, vec3 vec2) {
  glm::vec2 way(vec1 - vec2);
  float angle = std::acos(way.x / glm::length(way));
  return way.y < 0 ? 2 * std::numbers::pi_v<float> - angle : angle;
}

static std::function<void(vec3)> Keeping(CardView& card, void (CardView::*update)(vec3)) {
  return [view = Link<CardView>(card), update](vec3 angle) {
    if (view) (*view.*update)(angle);
  };
}

void Extension::SetAngle(CardView& card, vec3 angle) {
  constexpr float kDegrees = 57.29578f;
  card.RootZ().SetEuler({0, 0, angle.z * kDegrees});
  card.RootXY().SetEuler({-angle.x * kDegrees, -angle.y * kDegrees, 0});
  card.UpdateRealAngle(angle);
}
Tween Extension::RotateInRadLikeInDravSpaceXYZ(CardView& card, vec3 from, vec3 to, float duration) {
  return RotateInRadLikeInDravSpace(from, to, card.RootXY(), card.RootZ(), Keeping(card, &CardView::UpdateRealAngle),
                                    duration);
}
Tween Extension::RotateInRadLikeInDravSpaceXY(CardView& card, vec3 from, vec3 to, float duration) {
  return RotateInRadLikeInDravSpace(from, to, card.RootXY(), {}, Keeping(card, &CardView::UpdateRealAngleXY), duration);
}
Tween Extension::RotateInRadLikeInDravSpaceZ(CardView& card, vec3 from, vec3 to, float duration) {
  return RotateInRadLikeInDravSpace(from, to, {}, card.RootZ(), Keeping(card, &CardView::UpdateRealAngleZ), duration);
}

Task<> Extension::ShakeAsUnplayable(Engine::Link<Engine::Node> node, CancellationToken token) {
  vec3 turned = node->Euler(), place = node->Position();
  float side = place.x > 0 ? 1 : -1;
  constexpr float kThere = 0.15f, kBack = 0.35f;
  co_await WhenAll(TaskList(
      TurnTo(*node, turned + vec3(0, 0, 20 * side), kThere).By(Common::DravEase::SmootherstepInOut).Await(token),
      MoveTo(*node, place + vec3(-30 * side, 50, 0), kThere).By(Common::DravEase::SmootherstepInOut).Await(token)));
  co_await WhenAll(TaskList(TurnTo(*node, turned, kBack).By(Engine::Ease::Linear).Await(token),
                            MoveTo(*node, place, kBack).By(Engine::Ease::Linear).Await(token)));
}

}  // namespace Features::Playfield::Views
