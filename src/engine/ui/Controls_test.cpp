/*
 * Plays touches, time and screen sizes against real controls in a small scene and checks what they
 * tell and where they end up. ControlStage supplies scene, input and a canvas, and List puts a
 * scroll view on it. Input is followed by a Step of the frame loop before its effect is checked,
 * so time passes only when a test says so. The screen's size and safe area outlive a test, which
 * is why tests that change them set them back.
 */
#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

using namespace Engine;

namespace {
struct ControlStage {
  Scene TheScene;
  Input TheInput;
  Node* Page;
  ControlStage() {
    // The canvas is centred on this screen, so a box at (0, 0) lies under a touch at (400, 300).
    Screen::SetSize({800, 600});
    Page = &TheScene.Root().Add("Canvas");
    Page->Add<Canvas>();
  }
  Node& AddBox(Node& parent, vec2 at, vec2 size) {
    auto& node = parent.Add("box");
    node.SetSize(size);
    node.SetPosition(vec3(at, 0));
    node.Add<Image>();
    return node;
  }
  void Step(double seconds = 1. / 60) { FrameLoop::Main().Step(seconds); }
  void Run(double seconds) {
    // Rounds up to whole frames: 0.08 s is 4.8 frames and runs five, and 0 runs none.
    for (int i = 0; i < seconds * 60; ++i) Step();
  }
  void Drag(vec2 from, vec2 to, int frames = 10) {
    TheInput.PointerDown(from);
    Step();
    for (int i = 1; i <= frames; ++i) {
      // One move a frame, the last one exactly at the end, so the release adds no further way.
      TheInput.PointerMove(glm::mix(from, to, float(i) / float(frames)));
      Step();
    }
    TheInput.PointerUp(to);
    Step();
  }
};

struct List : ControlStage {
  ScrollView* View;
  Node* Content;
  // The content is 1400 wide in a window of 400, which leaves 1000 to scroll. Pivot and anchor at
  // the left edge make X 0 at the beginning and -1000 at the end.
  List() {
    auto& window = AddBox(*Page, {0, 0}, {400, 200});
    Content = &window.Add("content");
    Content->SetPivot({0, 0.5f});
    Content->SetAnchors({0, 0.5f}, {0, 0.5f});
    Content->SetSize({1400, 200});
    View = &window.Add<ScrollView>();
    View->SetContent(*Content);
    View->SetDirections(true, false);
    Step();
  }
  float X() const { return Content->AnchoredPosition().x; }
};
}  // namespace

TEST_CASE("a button is clicked by players and by code, unless it is off") {
  ControlStage stage;
  auto& node = stage.AddBox(*stage.Page, {0, 0}, {100, 100});
  auto& button = node.Add<Button>();
  int clicks = 0;
  auto counts = button.Clicked.Subscribe([&] { ++clicks; });
  stage.TheInput.PointerDown({400, 300});
  stage.Step();
  CHECK(button.IsPressed());
  stage.TheInput.PointerUp({400, 300});
  stage.Step();
  CHECK(clicks == 1);
  CHECK(button.IsPressed());  // still seen, as it was so short
  // Five frames outlast the hold of 0.08 s and reach the start of the swing, where the node is
  // larger than at rest.
  stage.Run(0.08);
  CHECK(!button.IsPressed());
  CHECK(node.Scale().x > 1);
  stage.Run(0.3);
  CHECK(node.Scale() == vec3(1));

  // Neither way goes through the stage's pointer, and each counts as one click.
  Submit(node);
  Click(node);
  CHECK(clicks == 3);
  // The group sits on the canvas above the button, so its refusal has to reach down to it, for
  // touches and for Submit alike.
  auto& group = stage.Page->Add<CanvasGroup>();
  group.SetInteractable(false);
  stage.TheInput.Tap({400, 300});
  stage.Step();
  Submit(node);
  CHECK(clicks == 3);
  group.SetInteractable(true);
  button.SetInteractable(false);
  Click(node);
  CHECK(clicks == 3);
  node.SetActive(false);
}

TEST_CASE("a button that costs something answers only after a moment, unpressed and with its price") {
  ControlStage stage;
  auto& node = stage.AddBox(*stage.Page, {0, 0}, {100, 100});
  auto& button = node.Add<Button>();
  auto& price = node.Add("_priceText").Add<Text>();
  // The child bears the name under which the button describes its link; with the link empty the
  // button would count as free.
  FindReferences(button, node);
  int clicks = 0;
  auto counts = button.Clicked.Subscribe([&] { ++clicks; });
  auto answersAfter = [&](double seconds) {
    stage.Run(seconds);
    stage.TheInput.Tap({400, 300});
    stage.Step();
    // Sets the count back, so that each check sees only its own tap.
    return std::exchange(clicks, 0) == 1;
  };
  CHECK(answersAfter(0));
  CHECK(answersAfter(0));  // it is free
  price.Set("500");
  CHECK(!answersAfter(0));
  CHECK(!answersAfter(0.4));
  // 0.8 s have gone by since the first refused tap, but each press starts the wait again.
  CHECK(!answersAfter(0.4));  // by a hand that taps on
  CHECK(answersAfter(0.6));
  CHECK(!answersAfter(0.2));  // a double click
  stage.Run(0.6);
  price.Set("900");
  CHECK(!answersAfter(0));
  auto& group = node.Add<CanvasGroup>();
  group.SetAlpha(0);
  // Longer than the wait, but time at alpha 0 doesn't count.
  stage.Run(0.6);
  group.SetAlpha(1);
  CHECK(!answersAfter(0));
  node.SetActive(false);
  // Nor does time while the node is inactive, as enabling starts the wait.
  stage.Run(0.6);
  node.SetActive(true);
  CHECK(!answersAfter(0));
  stage.Run(0.3);
  stage.TheInput.Tap({400, 300});
  // By the clock more than half a second is over, but the frame before ended after only about 0.3
  // s, and the touch may be that old.
  stage.Step(0.4);  // on a slow device
  CHECK(clicks == 0);
  // A price that isn't shown costs nothing, so 0.1 s is enough.
  price.Owner().SetActive(false);
  CHECK(answersAfter(0.1));
}

TEST_CASE("a switch turns and shows it") {
  ControlStage stage;
  auto& node = stage.AddBox(*stage.Page, {0, 0}, {100, 100});
  auto& toggle = node.Add<Toggle>();
  std::string told;
  auto tells = toggle.Changed.Subscribe([&](bool on) { told += on ? "on " : "off "; });
  Click(node);
  Click(node);
  toggle.SetOnSilently(true);
  // Already on by the silent call, so this is no change and adds nothing to what was told.
  toggle.SetOn(true);
  CHECK(told == "on off ");
}

TEST_CASE("a slider follows the finger and keeps between its ends") {
  ControlStage stage;
  auto& node = stage.AddBox(*stage.Page, {0, 0}, {200, 20});
  auto& slider = node.Add<Slider>();
  slider.SetRange(0, 10);
  float told = -1;
  auto tells = slider.Changed.Subscribe([&](float value) { told = value; });
  // The slider reaches from pixel 300 to 500, so 350 is a quarter of the way: 2.5 out of 10.
  stage.TheInput.Tap({350, 300});
  stage.Step();
  CHECK(told == doctest::Approx(2.5));
  stage.Drag({350, 300}, {700, 300});
  CHECK(slider.Value() == 10);
  slider.SetDirection(Slider::Direction::RightToLeft);
  slider.SetWholeNumbers(true);
  // From the right the same spot is three quarters: 7.5, which becomes 8 as a whole number.
  stage.TheInput.Tap({350, 300});
  stage.Step();
  CHECK(slider.Value() == 8);
  // Still kept inside the range, but the handler hears nothing and told stays at 8.
  slider.SetValueSilently(99);
  CHECK(told == 8);
  CHECK(slider.Value() == 10);
}

TEST_CASE("a list follows the finger, glides on and comes back from behind its end") {
  List list;
  int changes = 0;
  auto counts = list.View->Changed.Subscribe([&](vec2) { ++changes; });
  list.Drag({500, 300}, {400, 300});
  float released = list.X();
  CHECK(released == doctest::Approx(-100).epsilon(0.1));
  CHECK(changes > 5);
  list.Run(5);
  CHECK(list.X() < released - 50);
  CHECK(list.View->Velocity() == vec2(0));
  // Once the list rests, further frames mustn't raise the event.
  changes = 0;
  list.Run(1);
  CHECK(changes == 0);

  list.View->SetNormalizedPosition(0, 0);
  list.Drag({400, 300}, {600, 300});  // past the beginning: it follows half-heartedly
  // The finger went 200 to the right; the list follows by clearly less, but does follow.
  CHECK(list.X() > 20);
  CHECK(list.X() < 160);
  list.Run(2);
  CHECK(list.X() == doctest::Approx(0).epsilon(0.01));

  list.View->SetMovement(ScrollView::Movement::Clamped);
  list.Drag({400, 300}, {600, 300});
  CHECK(list.X() == 0);
}

TEST_CASE("code may put a list outside of its ends, where it holds when unrestricted") {
  List list;
  auto& view = *list.View;
  view.SetMovement(ScrollView::Movement::Unrestricted);
  view.SetInertia(false);
  // Positions are shares of the 1000 that can be scrolled, counted against X: -1.826 puts the
  // content at 1826.
  view.SetNormalizedPosition(0, -1.826f);
  list.Run(1);
  CHECK(list.X() == doctest::Approx(1826));
  CHECK(view.NormalizedPosition().x == doctest::Approx(-1.826));

  // Content moved by code tells as well, and what the handler moves stays.
  vec2 told(0);
  int changes = 0;
  auto tells = view.Changed.Subscribe([&](vec2 position) {
    told = position;
    ++changes;
    // Writes to the axis that doesn't scroll; the view must neither undo this nor tell of it as a
    // second change.
    list.Content->SetAnchoredPosition({list.Content->AnchoredPosition().x, 7});
  });
  list.Content->SetAnchoredPosition({-500, 0});
  list.Run(0.1);
  CHECK(told.x == doctest::Approx(0.5));
  CHECK(list.Content->AnchoredPosition().y == 7);
  CHECK(changes == 1);

  view.SetMovement(ScrollView::Movement::Elastic);
  view.SetInertia(true);
  view.SetVelocity({-1000, 0});
  list.Run(0.5);
  // From -500 the speed has to carry it on first; after that the elastic end at -1000 must have
  // pulled it back.
  CHECK(list.X() < -600);
  list.Run(5);
  CHECK(list.X() >= -1000.01f);
}

TEST_CASE("a finger on a list doesn't hold back code that moves it") {
  List list;
  bool isLocked = false;
  // The whole case runs once for each subcase, with a new list, and the flag picks the way in
  // which the drag is cut off.
  SUBCASE("stopped") { isLocked = false; }
  SUBCASE("without directions") { isLocked = true; }
  list.TheInput.PointerDown({500, 300});
  // Brings the list into a real drag before code steps in.
  for (float x : {470.f, 400.f}) {
    list.Step();
    list.TheInput.PointerMove({x, 300});
  }
  list.Step();
  CHECK(list.X() < -50);
  isLocked ? list.View->SetDirections(false, false) : list.View->StopMovement();
  list.Content->SetAnchoredPosition({-600, 0});
  // The finger is still down and moves on, yet the list must stay where code has put it.
  list.TheInput.PointerMove({300, 300});
  list.Step();
  list.TheInput.PointerUp({300, 300});
  list.Run(1);
  CHECK(list.X() == -600);
  if (!isLocked) return;
  // Without directions a fresh drag has no effect either.
  list.Drag({300, 300}, {500, 300});
  list.Run(1);
  CHECK(list.X() == -600);
}

TEST_CASE("a canvas has the size its scaler chooses for the screen") {
  ControlStage stage;
  auto& scaler = stage.Page->Add<CanvasScaler>();
  scaler.SetReferenceResolution({2048, 1152});
  using Match = CanvasScaler::Match;
  // Screen, rule and weight, then the canvas size expected. For 2340 x 1080 by height the factor
  // is 1080 / 1152 = 0.9375, and 2340 / 0.9375 gives 2496.
  struct {
    vec2 Screen;
    Match By;
    float Share;
    vec2 Size;
  } cases[] = {
      {{1024, 768}, Match::WidthOrHeight, 0, {2048, 1536}},  {{1024, 768}, Match::WidthOrHeight, 1, {1536, 1152}},
      {{1024, 768}, Match::Expand, 0, {2048, 1536}},         {{1024, 768}, Match::Shrink, 0, {1536, 1152}},
      {{2340, 1080}, Match::WidthOrHeight, 1, {2496, 1152}}, {{4096, 576}, Match::WidthOrHeight, 0.5f, {4096, 576}},
  };
  for (auto& c : cases) {
    scaler.SetMatchMode(c.By);
    scaler.SetMatchWidthOrHeight(c.Share);
    Screen::SetSize(c.Screen);
    stage.Step();
    CHECK(stage.Page->Size().x == doctest::Approx(c.Size.x));
    CHECK(stage.Page->Size().y == doctest::Approx(c.Size.y));
    // The canvas's upper corner must land on the screen's, which shows that scale and place fit
    // the size.
    vec3 corner = stage.Page->ToWorld(vec3(stage.Page->Bounds().Max, 0));
    CHECK(corner.x == doctest::Approx(c.Screen.x));
    CHECK(corner.y == doctest::Approx(c.Screen.y));
  }
  Screen::SetSize({800, 600});
}

TEST_CASE("a canvas fills the view of its camera at its distance, and follows it") {
  ControlStage stage;
  Screen::SetSize({1920, 1080});
  auto& camera = stage.TheScene.Root().Add("camera").Add<Camera>();
  camera.SetOrthographic(false);
  camera.SetFieldOfView(31.4173f);  // sees 1152 units at a distance of 2048
  stage.Page->Add<CanvasScaler>();
  auto& canvas = *stage.Page->Get<Canvas>();
  canvas.SetCamera(camera);
  canvas.SetPlaneDistance(2048);
  canvas.SetPlace(Canvas::Place::Camera);
  auto isOnScreen = [&](vec2 corner, vec2 pixel) {
    vec3 seen = camera.WorldToScreen(stage.Page->ToWorld(vec3(corner, 0)));
    CHECK(seen.z == doctest::Approx(2048));
    CHECK(glm::distance(vec2(seen), pixel) < 0.5f);
    // And back again: the pixel must lead to the same point on the canvas, as touches need it.
    CHECK(glm::distance(*ScreenToLocal(*stage.Page, pixel), corner) < 0.5f);
  };
  stage.Step();
  CHECK(stage.Page->Size().x == doctest::Approx(2048));
  // The factor is 1920 / 2048 = 0.9375; 1152 units seen on 1080 pixels, times that factor, make a
  // scale of 1.
  CHECK(stage.Page->Scale().x == doctest::Approx(1).epsilon(0.001));
  isOnScreen({-1024, -576}, {0, 0});
  // From the centre (960, 540) it is 512 and 288 units at 0.9375 pixels each: 1440 and 810.
  isOnScreen({512, 288}, {1440, 810});
  camera.Owner().SetPosition({300, 20, -5});
  camera.Owner().SetEuler({10, 35, 5});
  // The canvas isn't told of the camera's move; the fit in the next frame picks it up.
  stage.Step();
  isOnScreen({512, 288}, {1440, 810});
  (void)Node::TakePictureChange(Change::All);
  stage.Step();
  CHECK(!Node::TakePictureChange(Change::All));  // nothing new to draw

  int clicks = 0;
  auto& button = stage.AddBox(*stage.Page, {512, 288}, {100, 100}).Add<Button>();
  auto counts = button.Clicked.Subscribe([&] { ++clicks; });
  // The button lies in the turned camera's view, so the tap only hits if touches go through that
  // camera.
  stage.TheInput.Tap({1440, 810});
  stage.Step();
  CHECK(clicks == 1);
  Screen::SetSize({800, 600});
}

TEST_CASE("the safe area keeps clear of camera holes") {
  ControlStage stage;
  auto& safe = stage.Page->Add("safe");
  safe.Add<SafeArea>();
  Screen::SetSafeArea({{100, 0}, {780, 600}});
  // Checked without a Step, as the new area is applied at once: 780 - 100 = 680 wide, with its
  // centre at 440.
  CHECK(safe.Size() == vec2(680, 600));
  CHECK(safe.WorldPosition().x == doctest::Approx(440));
  Screen::SetSafeArea({{0, 0}, {800, 600}});
  CHECK(safe.Size() == vec2(800, 600));
}
