#pragma once
#include "base/CompletionSource.h"
#include "base/Event.h"
#include "engine/motion/Tween.h"

namespace Common {

/// Shows and hides its node with a motion. Hidden, the node stays active and takes part in layout, but is neither seen
/// nor touched. Time that stands still for the game doesn't stop it.
class UIView : public Engine::Component {
 public:
  enum class Visibility { NotVisible, Showing, Visible, Hiding };

  Visibility CurrentVisibility() const { return _visibility; }
  bool IsVisible() const { return _visibility == Visibility::Visible; }

  /// They end when it is fully shown or hidden, also when that was under way, when somebody changes the direction, and
  /// when its node has gone.
  Task<> Show(bool instantAction = false) { return Change(Visibility::Showing, Visibility::Visible, instantAction); }
  Task<> Hide(bool instantAction = false) { return Change(Visibility::Hiding, Visibility::NotVisible, instantAction); }

  Event<> ShowStarted, HideStarted;

  static void Describe(Fields<UIView>& f);

 protected:
  void OnCreated() override { TakeStartPose(); }
  void OnDestroyed() override;

 private:
  Task<> Change(Visibility during, Visibility after, bool instantAction);
  void TakeStartPose();  // once: when it is created, or asked to change before that
  void Begin(Visibility during, Visibility after);
  void Pose(float share);
  void Finish(Visibility visibility);
  Engine::Node& Moved() const { return _moved ? *_moved : Owner(); }

  Engine::Link<Engine::Node> _moved;  // what scales and moves; none: its own node. All below its own node fades
  float _showSeconds = 0.32f, _hideSeconds = 0.18f;
  float _scaleFrom = 0.8f;
  Engine::vec2 _moveFrom{0, -60};
  bool _startsVisible = false;
  bool _hidesOthers = true;  // where it has a frame of its own, _moved: see WindowStage

  Visibility _visibility = Visibility::Visible;
  bool _hasStartPose = false;
  Engine::vec2 _restPosition{0};
  Engine::vec3 _restScale{1};
  Engine::Tween _motion;
  std::optional<CompletionSource<>> _done;  // while it moves
};

}  // namespace Common
