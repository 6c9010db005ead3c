/*
 * Plays strokes, pinches and wheel turns on a small scene and checks the gestures told and where
 * the camera ends up. TouchedLand queues the input in Hand and steps the frame loop, which works
 * it off, so a check only makes sense after Play. CancelPointers is the exception: it releases the
 * fingers at once.
 */
#include "engine/input/Gestures.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/input/CameraGestures.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

using namespace Engine;

namespace {
/// A screen of 800x600 whose camera sees one unit a pixel of a land of 2000x1200.
struct TouchedLand {
  Scene TheScene;
  // Must exist before Gestures is enabled, which asks for Input::Current() and would get an
  // exception.
  Input Hand;
  Gestures& Touch = TheScene.Root().Add("Touch").Add<Gestures>();
  Node& Eye = TheScene.Root().Add("Camera");
  Camera& View = Eye.Add<Camera>();
  DragPan& Drag = Eye.Add<DragPan>();
  PinchZoom& Pinch = Eye.Add<PinchZoom>();

  TouchedLand() {
    Screen::SetSize({800, 600});
    Hand.IsMultiTouch = true;
    View.SetOrthographicSize(300);
    Pinch.ClampMin = 200;
    auto& land = TheScene.Root().Add("Land");
    land.SetSize({2000, 1200});
    Eye.Add<WheelZoom>();
    Eye.Add<CameraBounds>().SetPlane(land);
    Play(0.05);
  }
  static void Play(double seconds) {
    // Adding 0.5 rounds to whole frames: 0.05 seconds give 3 frames and 1/60 gives 1, whatever the
    // rounding error.
    for (int i = 0; i < int(seconds * 60 + 0.5); ++i) FrameLoop::Main().Step(1. / 60);
  }
  /// Leaves the finger down.
  void Stroke(vec2 from, vec2 by, double seconds, int finger = 0) {
    Hand.PointerDown(from, finger);
    Play(1. / 60);
    for (int i = 1; i <= 5; ++i) {
      Hand.PointerMove(from + by * (float(i) / 5), finger);
      Play(seconds / 5);
    }
    Play(1. / 60);  // a step ends before the late update
  }
};
}  // namespace

TEST_CASE("a finger that goes far and fast swipes, one that stays is held") {
  struct Case {
    float Way;
    double Seconds;
    bool IsCancelled, IsActive;
    std::string Told;
  };
  // A swipe needs more than 48 pixels, 0.08 of the height of 600, and at most 0.3 seconds. A
  // stroke of 0.1 seconds takes 7 frames, so -200 swipes and 20 doesn't; one of a second takes 62
  // and is held.
  for (auto& each : {Case{-200, 0.1, false, true, "down up swipe-200 "}, Case{20, 0.1, false, true, "down up "},
                     Case{-200, 1, false, true, "down held up "}, Case{-200, 0.1, true, true, "down up "},
                     Case{-200, 0.1, false, false, ""}}) {
    TouchedLand test;
    test.Touch.Owner().SetActive(each.IsActive);
    std::string told;
    auto down = test.Touch.FingerDown.Subscribe([&](const Finger&) { told += "down "; });
    auto held = test.Touch.FingerHeld.Subscribe([&](const Finger&) { told += "held "; });
    auto up = test.Touch.FingerUp.Subscribe([&](const Finger&) { told += "up "; });
    auto swipe = test.Touch.FingerSwipe.Subscribe(
        [&](const Finger& finger) { told += "swipe" + std::to_string(int(finger.SwipeScreenDelta().x)) + " "; });
    test.Stroke({400, 300}, {each.Way, 0}, each.Seconds);
    each.IsCancelled ? test.Hand.CancelPointers() : test.Hand.PointerUp({400 + each.Way, 300});
    test.Play(0.05);
    CHECK(told == each.Told);
  }
}

TEST_CASE("the land follows a finger, glides on, and stops at its edge") {
  TouchedLand test;
  test.Stroke({600, 300}, {-300, 0}, 5. / 60);
  CHECK(test.Eye.Position().x == doctest::Approx(300));
  test.Hand.PointerUp({300, 300});
  test.Play(2);
  // The view is 800 wide and the land 2000, so the camera stops at (2000 - 800) / 2 = 600.
  CHECK(test.Eye.Position() == vec3(600, 0, 0));
  test.Hand.PointerDown({300, 300});  // a whole stroke between two frames
  test.Hand.PointerMove({400, 300});
  test.Hand.PointerUp({400, 300});
  test.Play(0.05);
  CHECK(test.Eye.Position().x == 500);
  test.Stroke({400, 300}, {-100, 0}, 0.5);
  test.Hand.CancelPointers();
  test.Play(2);
  CHECK(test.Eye.Position().x == 600);

  auto& button = test.TheScene.Root().Add("Canvas").Add<Canvas>().Owner().Add("Button");
  button.SetSize({100, 100});
  button.Add<Image>();
  // Begins on the button in the middle of the screen and leaves it; where it began decides, so the
  // camera stays.
  test.Stroke({400, 300}, {300, 0}, 0.1);
  CHECK(test.Eye.Position().x == 600);
}

TEST_CASE("two fingers and the wheel zoom softly, within the limits and the land") {
  TouchedLand test;
  test.Hand.PointerDown({300, 300});
  test.Stroke({400, 300}, {25, 0}, 5. / 60, 1);
  // The fingers were 100 pixels apart and are now 125, so the size becomes 300 * 100 / 125 = 240.
  CHECK(test.Pinch.Zoom == doctest::Approx(240));
  // The size itself lags behind Zoom because of the damping.
  CHECK(test.View.OrthographicSize() > 250);
  test.Hand.CancelPointers();
  // No steps let the size settle at 240. Twenty steps in would go far below ClampMin and end at
  // 200; twenty out end at 600, half the land's height, before ClampMax of 768 is reached.
  for (auto [steps, size] : {std::pair{0.f, 240.f}, {20.f, 200.f}, {-20.f, 600.f}}) {
    test.Hand.Wheel({400, 300}, {0, steps});
    test.Play(2);
    CHECK(test.View.OrthographicSize() == doctest::Approx(size));
  }
}
