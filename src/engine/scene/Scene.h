#pragma once
#include <vector>

#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Engine {

/// The tree of all nodes, shown or not, and the calls to their components at the points of each frame. There is one
/// scene, from the start of the program or test to its end.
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
