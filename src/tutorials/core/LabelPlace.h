#pragma once
#include <vector>

#include "engine/scene/Node.h"

namespace Engine {
class Camera;
}

namespace Common::Tutorial {

/// What the node covers of the screen. Without a camera it is on a canvas above the screen.
Engine::Rect AreaOnScreen(const Engine::Node& node, const Engine::Camera* camera);

/// An area that words should leave in sight. Where there is no room for all of them, the lighter ones are covered.
/// Below kDispensable words needn't shrink for it.
struct InSight {
  static constexpr float kDispensable = 0.2f;
  Engine::Rect Area;
  float Weight = 1;
};

/// How much of a label lies on the area, as a share.
float Covered(const Engine::Rect& label, const Engine::Rect& area);

/// Whether a label there leaves all of them in sight.
bool IsFree(const Engine::Rect& label, const std::vector<InSight>& inSight, const Engine::Rect& room);

/// Where the middle of a label stands best: as near to the wish as it can without leaving the room or covering
/// anything. `objection` may weigh what else speaks against a label there.
Engine::vec2 FindLabelPlace(Engine::vec2 size, Engine::vec2 wish, const std::vector<InSight>& inSight,
                            const Engine::Rect& room,
                            const std::function<float(const Engine::Rect& label)>& objection = {});

}  // namespace Common::Tutorial
