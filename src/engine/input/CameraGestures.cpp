/*
 * Moves and zooms a camera with fingers and wheel, and keeps it within a plane. Events only gather
 * a distance or a wanted size; OnLateUpdate then applies it to the camera on the same node.
 * WheelZoom has no state of the camera's and changes the Zoom of a PinchZoom beside it.
 * CameraBounds limits the size first and then the place, and PinchZoom asks it for the largest
 * size that fits.
 */
#include "engine/input/CameraGestures.h"

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/LinkFields.h"

namespace Engine {

static Camera& CameraBeside(const Component& component) {
  auto* camera = component.Owner().Get<Camera>();
  if (!camera) throw InvalidOperation("\"" + component.Owner().Name() + "\" has no camera.");
  return *camera;
}

/// Where each finger is that touches the world.
static std::map<int, vec2> FingersOnWorld() {
  std::map<int, vec2> places;
  if (!Gestures::Active()) return places;
  for (auto& finger : Gestures::Active()->Fingers()) {
    if (!finger.StartedOnCanvas) places[finger.Id] = finger.ScreenPosition;
  }
  return places;
}

// The gestures may be activated after the camera.
void FingerFollower::OnUpdate() {
  if (!_moved && Gestures::Active()) _moved = Gestures::Active()->FingerMoved.Subscribe(this, &FingerFollower::Follow);
}

// ---- DragPan

void DragPan::Describe(Fields<DragPan>& f) { f("slowdown", &DragPan::_slowdown); }

void DragPan::Follow(const Finger& finger) {
  // The camera goes against the finger, so the world seems to stick to it. Two fingers that both
  // move 10 pixels add 5 each, so the camera doesn't go twice as far.
  if (!finger.StartedOnCanvas) _dragged -= finger.ScreenDelta / float(FingersOnWorld().size());
}

void DragPan::OnLateUpdate() {
  auto seconds = float(FrameLoop::Main().Delta(Clock::Unscaled));
  // Without passed time there is no speed to compute. The drag stays gathered for the next update.
  if (seconds <= 0) return;
  auto& camera = CameraBeside(*this);
  // The orthographic size is half the visible height. With size 5 and 1000 pixels, a drag of 100
  // pixels is 1 unit.
  vec2 move = std::exchange(_dragged, vec2(0)) * (2 * camera.OrthographicSize() / camera.PixelRect().Size().y);
  if (FingersOnWorld().empty()) {
    _isHeld = false;
    constexpr float kStands = 1;  // unit a second
    // The power makes gliding independent of the frame rate: a slowdown of 0.1 leaves 0.32 of the
    // speed after half a second, in one step or in many. Below `kStands` it ends, as it would
    // never reach zero by itself.
    _velocity *= glm::length(_velocity) < kStands ? 0 : std::pow(_slowdown, seconds);
    move += _velocity * seconds;
  } else {
    // A new touch stops the gliding at once.
    if (!std::exchange(_isHeld, true)) _velocity = {0, 0};
    constexpr float kFollow = 20;  // how fast the speed follows the finger, a second
    // At 0.025 seconds the speed goes half the way to the finger's; from 0.05 seconds on, all of
    // it.
    _velocity = glm::mix(_velocity, move / seconds, std::min(1.f, seconds * kFollow));
  }
  if (move != vec2(0)) Owner().SetWorldPosition(Owner().WorldPosition() + vec3(move, 0));
}

void DragPan::OnDisabled() {
  FingerFollower::OnDisabled();
  _isHeld = false;
  _dragged = _velocity = {0, 0};
}

// ---- PinchZoom

void PinchZoom::Describe(Fields<PinchZoom>& f) {
  f("zoom", &PinchZoom::Zoom);
  f("clamps", &PinchZoom::Clamps);
  f("clampMin", &PinchZoom::ClampMin);
  f("clampMax", &PinchZoom::ClampMax);
  f("takesFingers", &PinchZoom::TakesFingers);
  f("damping", &PinchZoom::_damping);
}

void PinchZoom::Follow(const Finger& finger) {
  auto places = FingersOnWorld();
  if (!TakesFingers || finger.StartedOnCanvas || places.size() != 2) return;
  // The map holds exactly two fingers here, so the other one is at whichever end this one isn't.
  vec2 other = places.begin()->first == finger.Id ? places.rbegin()->second : places.begin()->second;
  float former = glm::distance(finger.ScreenPosition - finger.ScreenDelta, other);
  float spread = glm::distance(finger.ScreenPosition, other);
  // Fingers going from 100 to 200 apart halve the size, which shows things twice as large.
  if (former > 0 && spread > 0) Zoom *= former / spread;
}

void PinchZoom::OnLateUpdate() {
  auto& camera = CameraBeside(*this);
  float before = camera.OrthographicSize();
  // Zero or less means that no size was wanted yet, so the camera's own is taken.
  if (Zoom <= 0) Zoom = before;
  Zoom = Clamped(Zoom);
  if (auto* bounds = Owner().Get<CameraBounds>(); bounds && bounds->IsEnabled()) {
    // Comes after the clamps and so wins over them: 6 with a largest size of 4 ends as 4.
    Zoom = std::min(Zoom, bounds->LargestSize());
  }
  float left = _damping > 0 ? std::exp(-_damping * float(FrameLoop::Main().Delta(Clock::Unscaled))) : 0;
  constexpr float kArrived = 1e-4f;  // share of the size
  // A damping of 10 leaves 0.37 of the way after 0.1 seconds: from 10 towards 5 it reaches about
  // 6.84. Very close it jumps to the goal, or ZoomChanged would be called on and on.
  float size = std::abs(before - Zoom) < Zoom * kArrived ? Zoom : Zoom + (before - Zoom) * left;
  if (size == before) return;
  camera.SetOrthographicSize(size);
  ZoomChanged();
}

// ---- WheelZoom

void WheelZoom::Describe(Fields<WheelZoom>& f) { f("step", &WheelZoom::_step); }

// The gestures may be activated after the camera.
void WheelZoom::OnUpdate() {
  if (!_turned && Gestures::Active()) _turned = Gestures::Active()->WheelTurned.Subscribe(this, &WheelZoom::Turn);
}

void WheelZoom::Turn(PointerEvent& event) {
  // With a step of 1.1, a turn of 1 divides the wanted size by 1.1, and -1 multiplies it.
  if (auto* pinch = Owner().Get<PinchZoom>()) pinch->Zoom *= std::pow(_step, -event.Delta.y);
}

// ---- CameraBounds

void CameraBounds::Describe(Fields<CameraBounds>& f) { f("plane", &CameraBounds::_plane); }

Rect CameraBounds::Area() const {
  auto bounds = _plane->Bounds();
  vec2 a = _plane->ToWorld(vec3(bounds.Min, 0)), b = _plane->ToWorld(vec3(bounds.Max, 0));
  // In a mirrored plane the corners change sides, so they are sorted again.
  return {glm::min(a, b), glm::max(a, b)};
}

float CameraBounds::LargestSize() const {
  if (!_plane) return std::numeric_limits<float>::infinity();
  vec2 half = Area().Size() / 2.f;
  // Half the width is divided by the aspect to compare it as a height: 20 by 10 units at aspect
  // 2.5 allow min(5, 4) = 4.
  return std::min(half.y, half.x / CameraBeside(*this).Aspect());
}

void CameraBounds::OnLateUpdate() {
  if (!_plane) return;
  auto& camera = CameraBeside(*this);
  // Done before the place is limited: a view larger than the area would have no place that fits.
  camera.SetOrthographicSize(std::min(camera.OrthographicSize(), LargestSize()));
  vec2 half = camera.OrthographicSize() * vec2(camera.Aspect(), 1);
  auto area = Area();
  vec3 place = Owner().WorldPosition();
  // With an area from 0 to 20 and half a view of 6, the centre may lie from 6 to 14, so 17 becomes
  // 14.
  vec2 inside = glm::max(glm::min(vec2(place), area.Max - half), area.Min + half);
  if (inside != vec2(place)) Owner().SetWorldPosition({inside, place.z});
}

}  // namespace Engine
