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
struct InSight {
  Engine::Rect Area;
  float Weight = 1;
};

/// Whether a label there leaves all of them in sight.
bool IsFree(const Engine::Rect& label, const std::vector<InSight>& inSight, const Engine::Rect& room);

/// Where the middle of a label stands best: as near to the wish as it can without leaving the room or covering
/// anything.
Engine::vec2 FindLabelPlace(Engine::vec2 size, Engine::vec2 wish, const std::vector<InSight>& inSight,
                            const Engine::Rect& room);

}  // namespace Common::Tutorial
