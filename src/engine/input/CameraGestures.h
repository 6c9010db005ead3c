#pragma once
#include "engine/input/Gestures.h"

// Components for the node of an orthographic camera, which the player then moves and zooms while Gestures are active.
// They work in the late update, in the order in which they stand: put CameraBounds last. Fingers that went down on the
// user interface don't count.

namespace Engine {

/// Hears of every move of a finger: on a slow device a quick one begins and ends between two frames.
class FingerFollower : public Component {
 protected:
  void OnUpdate() override;
  void OnDisabled() override { _moved.reset(); }
  virtual void Follow(const Finger& finger) = 0;

 private:
  std::optional<Subscription> _moved;
};

/// The land follows the fingers, and glides on when they let go. Disable it to hold the camera.
class DragPan : public FingerFollower {
 public:
  static void Describe(Fields<DragPan>& f);

 protected:
  void Follow(const Finger& finger) override;
  void OnLateUpdate() override;
  void OnDisabled() override;

 private:
  float _slowdown = 0.01f;  // the share of the speed that is left after a second
  vec2 _dragged{0};         // pixels since the last frame
  vec2 _velocity{0};
  bool _isHeld = false;
};

/// Moves the camera's size softly towards Zoom, which two fingers change.
class PinchZoom : public FingerFollower {
 public:
  static void Describe(Fields<PinchZoom>& f);
  /// Keeps the zoom between the limits, if there are any.
  float Clamped(float zoom) const { return Clamps ? std::clamp(zoom, ClampMin, std::max(ClampMin, ClampMax)) : zoom; }

  float Zoom = 0;  ///< an orthographic size; 0: the camera's own
  bool Clamps = true;
  float ClampMin = 300, ClampMax = 768;
  bool TakesFingers = true;  ///< without them the camera still follows Zoom
  Event<> ZoomChanged;       ///< the camera was given another size

 protected:
  void Follow(const Finger& finger) override;
  void OnLateUpdate() override;

 private:
  float _damping = 12;  // how fast the size follows, a second; 0: at once
};

/// The mouse wheel changes the Zoom of the PinchZoom beside it.
class WheelZoom : public Component {
 public:
  static void Describe(Fields<WheelZoom>& f);

 protected:
  void OnUpdate() override;
  void OnDisabled() override { _turned.reset(); }

 private:
  void Turn(PointerEvent& event);
  float _step = 1.12f;  // of the size, for one step of the wheel
  std::optional<Subscription> _turned;
};

/// Keeps all that the camera sees inside the rectangle of a node; a view that is too large is made smaller.
class CameraBounds : public Component {
 public:
  static void Describe(Fields<CameraBounds>& f);
  void SetPlane(Link<Node> plane) { _plane = plane; }
  /// The largest orthographic size that fits; without a plane there is no limit.
  float LargestSize() const;

 protected:
  void OnLateUpdate() override;

 private:
  Rect Area() const;
  Link<Node> _plane;
};

}  // namespace Engine
