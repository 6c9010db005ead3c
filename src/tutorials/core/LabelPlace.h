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

/// How much of a label lies on the area, as a share.
float Covered(const Engine::Rect& label, const Engine::Rect& area);

/// What speaks for and against places of a label. It lies right beside what it speaks of, or one arrow away.
struct LabelSpace {
  Engine::Rect Subject, Room;
  std::vector<InSight> Kept;
  float ArrowLength = 0;                                           ///< with its margins; 0: the words have no arrow
  std::function<float(const Engine::Rect& label)> Objection = {};  ///< as a share of the room's diagonal

  bool HasRoomForArrow(const Engine::Rect& label) const;
  /// Gives pixels; for a place that is worse than `limit` any number above it.
  float Cost(const Engine::Rect& label, float limit = INFINITY) const;
  Engine::Rect FindBest(Engine::vec2 size) const;
};

}  // namespace Common::Tutorial
