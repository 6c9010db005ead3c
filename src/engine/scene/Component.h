#pragma once
#include "base/Cancellation.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"

namespace Engine {

/// A part of a node. Its callbacks come in this order: created and enabled when it first becomes active, started before
/// its first update, then updates, disabled, destroyed. A component whose node was never active gets none of them.
/// What a callback throws is reported like a task's failure; the other components still get theirs.
class Component : public Object {
 public:
  Node& Owner() const { return *_node; }  ///< fails silently, as a cancellation, once it has ended
  Link<Node> OwnerLink() const { return _node; }
  const ComponentType& Type() const { return *_type; }
  const Life& LifeOf() const { return _life; }

  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  /// Enabled, and its node is active with all above it.
  bool IsActiveAndEnabled() const { return _running; }

  /// Ends at the end of the frame; the node stays. Until then it can be used.
  void Destroy();
  /// Cancelled when its node ends.
  CancellationToken Destroyed() const;

  /// Tells it that its fields were written from outside.
  void FieldsApplied() { Tell(&Component::OnFieldsApplied); }

  /// None: it takes no part in layout.
  virtual ILayoutPart* AsLayoutPart() { return nullptr; }
  virtual Graphic* AsGraphic() { return nullptr; }
  virtual DrawModifier* AsDrawModifier() { return nullptr; }
  virtual MeshModifier* AsMeshModifier() { return nullptr; }

 protected:
  Component() = default;
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStarted() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}

  virtual void OnFieldsApplied() {}  ///< a template or an animation has written fields
  virtual void OnSizeChanged() {}    ///< the rectangle of its node
  virtual void OnParentChanged() {}  ///< of its node or any node above
  virtual void OnChildrenChanged() {}

 private:
  friend class Node;
  friend class Scene;
  friend class TreeCopy;
  friend struct ComponentType;
  void Tell(void (Component::*callback)()) noexcept;
  void Wake(const Node& node);
  void Sleep();

  Life _life;
  Link<Node> _node;
  const ComponentType* _type = nullptr;
  bool _enabled = true, _created = false, _running = false, _started = false;
  bool _listed = false;  // among those that the scene updates
};

}  // namespace Engine
