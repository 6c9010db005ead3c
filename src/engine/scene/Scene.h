#pragma once
#include <vector>

#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Engine {

/// All that is there. Lives from start to end of the program or test, and works at the points of the frame loop.
class Scene {
 public:
  Scene();
  ~Scene();
  static Scene& Current();
  static bool Exists();

  Node& Root() const { return *_root; }

 private:
  friend class Component;
  friend class Node;
  void Enlist(Component& component);
  void StartNew();
  void Update(void (Component::*callback)());
  void EndDestroyed();
  void End(Ref<Component> component);

  Ref<Node> _root;
  std::vector<Link<Component>> _toStart, _updated, _endingComponents;
  std::vector<Link<Node>> _endingNodes;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Engine
