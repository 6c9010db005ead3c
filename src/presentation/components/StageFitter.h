#pragma once
#include "base/Fields.h"
#include "engine/scene/Node.h"

namespace Common {

/// For a view that fills the screen on any canvas: scales its node so that at least the reference size fits in, and
/// sizes it to cover its parent.
class StageFitter : public Engine::Component {
 public:
  void Fit() {
    auto& node = Owner();
    auto room = node.Parent()->Size();
    float scale = std::min(room.x / _reference.x, room.y / _reference.y);
    if (scale <= 0 || std::exchange(_fittedTo, room) == room) return;
    node.SetScale({scale, scale, 1});
    node.SetSize(room / scale);
  }
  static void Describe(Fields<StageFitter>& f) { f("_reference", &StageFitter::_reference); }

 protected:
  void OnEnabled() override { Fit(); }
  void OnUpdate() override { Fit(); }

 private:
  Engine::vec2 _reference{2048, 1536}, _fittedTo{0};
};

}  // namespace Common
