/*
 * Turns the pointer events of Input into fingers that go down, move, are held, lift or swipe. A
 * press adds a Finger to _fingers, a move updates it, and a release takes it out before FingerUp
 * is told, so a listener finds there only those still down. OnUpdate marks a finger as held, which
 * also rules out a swipe. OnDisabled drops the subscriptions and forgets the fingers without a
 * FingerUp.
 */
#include "engine/input/Gestures.h"

#include "base/FrameLoop.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

namespace Engine {

static Link<Gestures> gActiveGestures;

static bool IsOnCanvas(const PointerEvent& event) {
  auto* canvas = event.Hit ? Canvas::Around(*event.Hit) : nullptr;
  return canvas && canvas->Root().Where() != Canvas::Place::World;
}

Gestures* Gestures::Active() { return gActiveGestures.Get(); }

void Gestures::Describe(Fields<Gestures>& f) {
  f("tapSeconds", &Gestures::_tapSeconds);
  f("swipeDistance", &Gestures::_swipeDistance);
}

void Gestures::OnEnabled() {
  gActiveGestures = this;
  auto& input = Input::Current();
  _listening.push_back(input.PointerPressed.Subscribe(this, &Gestures::Press));
  _listening.push_back(input.PointerDragged.Subscribe(this, &Gestures::Move));
  _listening.push_back(input.PointerReleased.Subscribe(this, &Gestures::Release));
  _listening.push_back(input.WheelTurned.Subscribe(this, &Gestures::TurnWheel));
}

void Gestures::OnDisabled() {
  // Another instance may have become the active one since, and must stay so.
  if (Active() == this) gActiveGestures = nullptr;
  _listening.clear();
  _fingers.clear();
}

// Handlers get copies: they may switch the gestures off, which forgets all fingers.

void Gestures::Press(PointerEvent& event) {
  Finger finger{event.Id, event.Position, event.Position, vec2(0), event.PressedTime, IsOnCanvas(event)};
  _fingers.push_back(finger);
  FingerDown(finger);
}

void Gestures::Move(PointerEvent& event) {
  auto found = std::ranges::find(_fingers, event.Id, &Finger::Id);
  if (found == _fingers.end()) return;
  // exchange stores the new place and yields the old one: from 300 to 340 the delta is 40.
  found->ScreenDelta = event.Position - std::exchange(found->ScreenPosition, event.Position);
  FingerMoved(Finger(*found));
}

void Gestures::Release(PointerEvent& event, bool isCancelled) {
  auto found = std::ranges::find(_fingers, event.Id, &Finger::Id);
  if (found == _fingers.end()) return;
  Finger finger = *found;
  _fingers.erase(found);
  // On a screen 600 pixels high the way must exceed 0.08 * 600 = 48 pixels.
  bool wentFar = glm::length(finger.SwipeScreenDelta()) > _swipeDistance * Screen::Size().y;
  finger.Swipe = wentFar && !finger.IsHeld && !isCancelled;
  FingerUp(finger);
  if (finger.Swipe && IsActiveAndEnabled()) FingerSwipe(finger);
}

void Gestures::TurnWheel(PointerEvent& event) {
  if (!IsOnCanvas(event)) WheelTurned(event);
}

void Gestures::OnUpdate() {
  double now = FrameLoop::Main().Now(Clock::Unscaled);
  // Counts by index, since a listener of FingerHeld may empty _fingers during the loop.
  for (size_t i = 0; i < _fingers.size(); ++i) {
    if (_fingers[i].IsHeld || now - _fingers[i].StartTime <= _tapSeconds) continue;
    _fingers[i].IsHeld = true;
    FingerHeld(Finger(_fingers[i]));
  }
}

}  // namespace Engine
