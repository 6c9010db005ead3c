#pragma once
#include <functional>

#include "engine/motion/Tween.h"

namespace Engine {
class Camera;
}

/// Levels count depth the other way round than scenes do, and turn in radians. A thing that turns so has two nodes: an
/// inner one turns about the line of sight, an outer one tilts.
namespace Common::SpaceExtension {

inline glm::vec3 LocalPositionLikeInDravSpace(glm::vec3 position) { return {position.x, position.y, -position.z}; }

/// Turns from one triple of angles to another. At least one node is there; the call gets each triple in radians.
Engine::Tween RotateInRadLikeInDravSpace(glm::vec3 from, glm::vec3 to, Engine::Link<Engine::Node> rootXY,
                                         Engine::Link<Engine::Node> rootZ,
                                         std::function<void(glm::vec3)> updateRealAngle, float duration);
Engine::Tween RotateInDegreesLikeInDravSpace(glm::vec3 from, glm::vec3 to, Engine::Link<Engine::Node> rootXY,
                                             Engine::Link<Engine::Node> rootZ,
                                             std::function<void(glm::vec3)> updateRealAngle, float duration);

/// Where something has to stand in a canvas above the screen to cover the node as this camera sees it. The offset is
/// one in the node's parent. Without a camera the node is in such a canvas itself.
glm::vec3 GetPositionOnTargetParentByScreenCoordinates(const Engine::Node& node, const Engine::Node& targetParent,
                                                       glm::vec3 offset = glm::vec3(0),
                                                       const Engine::Camera* camera = nullptr);
/// The same between two cameras, at the same distance before them.
glm::vec3 GetPositionOnTargetParentByScreenCoordinates(const Engine::Node& node, const Engine::Camera& from,
                                                       const Engine::Camera& to);

}  // namespace Common::SpaceExtension
