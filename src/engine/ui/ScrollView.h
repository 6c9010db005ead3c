#pragma once
#include "base/Event.h"
#include "engine/input/Pointer.h"

namespace Engine {

/// Moves a content node behind a window. The player drags it; code may move the content itself, set its normalised
/// position, also outside 0 to 1, or push it by its velocity.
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

  /// The content moved, by whatever: the new normalised position. Comes once a frame, after the late updates.
  Event<vec2> Changed;

  Node* Content() const { return _content.Get(); }
  void SetContent(Link<Node> content) { _content = content; }
  Node& Viewport() const;  ///< its own node where none is set

  bool ScrollsHorizontally() const { return _horizontal; }
  bool ScrollsVertically() const { return _vertical; }
  void SetDirections(bool horizontal, bool vertical) { _horizontal = horizontal, _vertical = vertical; }
  Movement MovementType() const { return _movement; }
  void SetMovement(Movement movement) { _movement = movement; }
  bool HasInertia() const { return _inertia; }
  void SetInertia(bool inertia) { _inertia = inertia; }

  /// Units a second; kept when inertia is off, but then it moves nothing.
  vec2 Velocity() const { return _velocity; }
  void SetVelocity(vec2 velocity) { _velocity = velocity; }
  void StopMovement() { _velocity = {0, 0}; }
  bool IsDragged() const { return _dragging; }

  /// 0: the content's left or lower edge stands at the window's, 1: the right or upper ones do.
  vec2 NormalizedPosition() const;
  void SetNormalizedPosition(vec2 position);
  void SetNormalizedPosition(int axis, float position);

  void OnDragPossible(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointerWheel(PointerEvent& event) override;
  static void Describe(Fields<ScrollView>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;

 private:
  Rect ContentBounds() const;
  vec2 Overshoot(vec2 move) const;
  void MoveContent(vec2 position);

  Link<Node> _content, _viewport;
  bool _horizontal = true, _vertical = true, _inertia = true, _dragging = false;
  Movement _movement = Movement::Elastic;
  float _elasticity = 0.1f;          // seconds in which most of an overshoot is taken back
  float _decelerationRate = 0.135f;  // what is left of the speed after a second
  float _wheelStep = 60;
  vec2 _velocity{0}, _dragStart{0}, _contentStart{0}, _lastPosition{0}, _lastNormalized{0};
};

}  // namespace Engine
