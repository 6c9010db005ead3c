#pragma once
#include "base/Disposables.h"

namespace Engine {
class Node;
}

/// What ends with a controller, or with its stop: subscriptions, loaded assets, nodes, actions.
class ControllerResources : public CompositeDisposable {
 public:
  /// The node is destroyed at the release, if it still lives.
  void AttachGameObject(Engine::Node& node);
};

enum class ControllerResourcesScopeType { None, Resources, Subscriptions };
