#pragma once
#include "engine/scene/Node.h"

namespace Engine {

/// The graphic of its node has no see-through part: while it fills the screen, nothing behind it is painted. For what
/// lies on the screen itself.
class ScreenCover : public Component {
 public:
  static void Describe(Fields<ScreenCover>&) {}
  /// The uppermost one that fills the screen now, as its place in the draw list; none: the list's length.
  static size_t Find();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace Engine
