#pragma once
#include "engine/scene/Node.h"

namespace Engine {

/// A component that plays something. While it is enabled its time moves on in each frame, after the updates and before
/// the late ones, so both tasks and late updates find it where the picture will show it.
class Moving : public Component {
 public:
  static void Describe(Fields<Moving>& f);
  /// Its events call the declared operations of this component too, besides those on its own node.
  void AddListener(Component& listener);

 protected:
  /// Gets the scaled time of the frame.
  virtual void OnMove(double seconds) = 0;
  void OnEnabled() override;
  std::vector<Link<Component>> Listeners() const;

 private:
  static void MoveAll();
  std::vector<Link<Component>> _listeners;
  bool _moves = false;
};

}  // namespace Engine
