#pragma once
#include "base/Event.h"
#include "engine/input/Pointer.h"

namespace Engine {

/// Moves a content node behind a window. The player drags it; code may as well move the content itself, set its
/// normalised position, also outside 0 to 1, or push it by its velocity.
class ScrollView : public Component,
                   public IDragPossible,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IPointerWheel {
 public:
  enum class Movement {
    Unrestricted,
    Elastic,  ///< past its ends it follows half-heartedly and comes back
    Clamped,
  };

  /// The content has moved or changed its size, for whatever reason: with the normalised position. Once a frame, after
  /// the late updates of earlier components; what a handler moves is not told again.
  Event<vec2> Changed;

  Node* Content() const { return _content.Get(); }
  void SetContent(Link<Node> content) { _content = content; }
  Node& Viewport() const;  ///< its own node where none is set
  void SetViewport(Link<Node> viewport) { _viewport = viewport; }

  /// Without any it isn't dragged either, so that code can move the content undisturbed.
  void SetDirections(bool horizontal, bool vertical) {
    _horizontal = horizontal, _vertical = vertical;
    _dragging = _dragging && (horizontal || vertical);
  }
  Movement MovementType() const { return _movement; }
  void SetMovement(Movement movement) { _movement = movement; }
  bool HasInertia() const { return _inertia; }
  void SetInertia(bool inertia) { _inertia = inertia; }

  /// Units a second. Without inertia it ends at once.
  vec2 Velocity() const { return _velocity; }
  void SetVelocity(vec2 velocity) { _velocity = velocity; }
  /// A finger that still lies on it no longer drags.
  void StopMovement() { _velocity = {0, 0}, _dragging = false; }

  /// 0: the content's left or lower edge stands at the window's; 1: the right or upper edges meet.
  vec2 NormalizedPosition() const;
  void SetNormalizedPosition(vec2 position);
  void SetNormalizedPosition(int axis, float position);  ///< 0: x, 1: y

  void OnDragPossible(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointerWheel(PointerEvent& event) override;
  static void Describe(Fields<ScrollView>& f);

 protected:
  void OnDisabled() override;
  void OnLateUpdate() override;

 private:
  /// What Changed tells of.
  struct Sight {
    Rect Window, Content;
    bool operator==(const Sight&) const = default;
  };
  Sight See() const;  ///< both in the window's space
  vec2 Overshoot(vec2 move) const;
  vec2 Scrolled(vec2 move) const;  ///< without the directions that it doesn't scroll in
  void Glide(float seconds);

  Link<Node> _content, _viewport;
  bool _horizontal = true, _vertical = true, _inertia = true, _dragging = false;
  Movement _movement = Movement::Elastic;
  float _elasticity = 0.1f;  // seconds in which most of an overshoot is taken back
  float _slowdown = 0.135f;  // the share of the speed that is left after a second
  float _wheelStep = 60;

  vec2 _velocity{0}, _grabbedAt{0}, _contentAtGrab{0}, _contentBefore{0};
  std::optional<Sight> _seen;
};

}  // namespace Engine
