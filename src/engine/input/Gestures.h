#pragma once
#include "base/Event.h"
#include "engine/input/Pointer.h"

namespace Engine {

/// A finger or the pressed mouse. Places are pixels from the lower left corner of the screen.
struct Finger {
  int Id = 0;
  vec2 StartScreenPosition{0}, ScreenPosition{0};
  vec2 ScreenDelta{0};           ///< of its last move
  double StartTime = 0;          ///< Clock::Unscaled
  bool StartedOnCanvas = false;  ///< on a part of the user interface that stops touches
  bool IsHeld = false, Swipe = false;

  vec2 SwipeScreenDelta() const { return ScreenPosition - StartScreenPosition; }
};

/// Tells what fingers do anywhere on the screen, whatever lies under them. The scene has one; it works only while its
/// node is active, and a screen that wants gestures activates it.
class Gestures : public Component {
 public:
  static void Describe(Fields<Gestures>& f);
  /// The one that works now, or none.
  static Gestures* Active();

  const std::vector<Finger>& Fingers() const { return _fingers; }  ///< those that are down

  Event<const Finger&> FingerDown, FingerMoved;
  Event<const Finger&> FingerHeld;   ///< once, when it has been down for longer than a tap
  Event<const Finger&> FingerUp;     ///< a swipe is marked already
  Event<const Finger&> FingerSwipe;  ///< after FingerUp: it went far within the time of a tap
  Event<PointerEvent&> WheelTurned;  ///< not over the user interface; Delta holds the steps

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  void Press(PointerEvent& event);
  void Move(PointerEvent& event);
  void Release(PointerEvent& event, bool isCancelled);
  void TurnWheel(PointerEvent& event);

  float _tapSeconds = 0.3f;
  float _swipeDistance = 0.08f;  // share of the screen's height
  std::vector<Finger> _fingers;
  std::vector<Subscription> _listening;
};

}  // namespace Engine
