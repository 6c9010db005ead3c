#pragma once
#include "engine/scene/Node.h"

namespace Engine {

/// Copies trees of nodes with their components and described fields. References from inside the tree into it lead to
/// the same places in the copy, all others where they led.
class TreeCopy {
 public:
  /// Nothing of the copy is created yet. A container gives the components that ask for it what they need.
  static Ref<Node> Of(const Node& top, Container* container = nullptr);

 private:
  Ref<Node> CopyNodes(const Node& from);
  std::vector<std::pair<Component*, Component*>> _parts;
};

}  // namespace Engine
