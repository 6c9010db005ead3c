#include "common/scene/DravSpace.h"

#include "engine/graphics/Camera.h"

namespace Common {
using Engine::Link;
using Engine::Node;
using glm::vec3;

static constexpr float kDegrees = 57.29578f, kRadians = 0.017453292f;

Engine::Tween SpaceExtension::RotateInRadLikeInDravSpace(vec3 from, vec3 to, Link<Node> rootXY, Link<Node> rootZ,
                                                         std::function<void(vec3)> updateRealAngle, float duration) {
  return Engine::TweenValue(rootXY ? *rootXY : *rootZ, from, to, duration, [=](vec3 angles) {
    if (rootZ) rootZ->SetEuler({0, 0, angles.z * kDegrees});
    if (rootXY) rootXY->SetEuler({-angles.x * kDegrees, -angles.y * kDegrees, 0});
    if (updateRealAngle) updateRealAngle(angles);
  });
}

Engine::Tween SpaceExtension::RotateInDegreesLikeInDravSpace(vec3 from, vec3 to, Link<Node> rootXY, Link<Node> rootZ,
                                                             std::function<void(vec3)> updateRealAngle,
                                                             float duration) {
  return RotateInRadLikeInDravSpace(from * kRadians, to * kRadians, rootXY, rootZ, std::move(updateRealAngle),
                                    duration);
}

vec3 SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(const Node& node, const Node& targetParent,
                                                                  vec3 offset, const Engine::Camera* camera) {
  vec3 local = node.Position() + offset;
  vec3 world = node.Parent() ? node.Parent()->ToWorld(local) : local;
  vec3 screen = camera ? camera->WorldToScreen(world) : world;
  // Below a canvas above the screen the world is the screen in pixels.
  Engine::Ray sight{vec3(screen.x, screen.y, 0), vec3(0, 0, 1)};
  auto met = sight.MeetPlaneOf(targetParent);
  return met ? targetParent.ToWorld(vec3(*met, 0)) : sight.Origin;
}

vec3 SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(const Node& node, const Engine::Camera& from,
                                                                  const Engine::Camera& to) {
  return to.ScreenToWorld(from.WorldToScreen(node.WorldPosition()));
}

}  // namespace Common
