/*
 * Checks which nodes hear of taps, drags and keys, and in what order. A test feeds the Input of a
 * TouchedStage and steps a frame; Listener and Dragger write what they hear into gTold, which Step
 * returns and empties. So a check sees just what was told since the last step. The screen is
 * 800x600, its middle at 400, 300, and nodes are placed relative to the middle of their parent.
 */
#include "engine/input/Input.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

using namespace Engine;

namespace {
// Shared by all tests and emptied by the constructor of TouchedStage, as a test may leave text
// behind.
std::string gTold;

// Says what it hears.
class Listener : public Component,
                 public IPointerDown,
                 public IPointerUp,
                 public IPointerClick,
                 public IPointerEnter,
                 public IPointerExit {
 public:
  static void Describe(Fields<Listener>&) {}
  void OnPointerDown(PointerEvent&) override { Say("down"); }
  void OnPointerUp(PointerEvent&) override { Say("up"); }
  void OnPointerClick(PointerEvent&) override { Say("click"); }
  void OnPointerEnter(PointerEvent&) override { Say("enter"); }
  void OnPointerExit(PointerEvent&) override { Say("exit"); }

 private:
  // Gives entries such as "row:down ", with a space at the end that the expected strings must have
  // too.
  void Say(const char* what) { gTold += Owner().Name() + ":" + what + " "; }
};
class Dragger : public Component, public IBeginDrag, public IDrag, public IEndDrag {
 public:
  static void Describe(Fields<Dragger>&) {}
  void OnBeginDrag(PointerEvent&) override { gTold += "begin "; }
  void OnDrag(PointerEvent&) override { gTold += "drag "; }
  void OnEndDrag(PointerEvent&) override { gTold += "end "; }
};

struct TouchedStage {
  Scene TheScene;
  // Ends with the stage, so the next test can make its own; a second Input at the same time would
  // throw.
  Input TheInput;
  Node* Page;

  TouchedStage() {
    Screen::SetSize({800, 600});
    Page = &TheScene.Root().Add("Canvas");
    Page->Add<Canvas>();
    gTold.clear();
  }
  Node& AddBox(Node& parent, std::string name, vec2 at, vec2 size) {
    auto& node = parent.Add(std::move(name));
    node.SetSize(size);
    node.SetPosition(vec3(at, 0));
    // The Image is what a touch meets; the Listener then answers it.
    node.Add<Image>();
    node.Add<Listener>();
    return node;
  }
  std::string Tap(vec2 at) {
    // Down and up are both queued before the step, so a single frame tells the whole tap.
    TheInput.Tap(at);
    return Step();
  }
  std::string Step(double seconds = 1. / 60) {
    FrameLoop::Main().Step(seconds);
    return std::exchange(gTold, "");
  }
};
}  // namespace

TEST_CASE("a tap reaches what is drawn uppermost, and its parents where it has no handler") {
  TouchedStage stage;
  // Reaches from 300 to 500 across, while "above" covers 400 to 500 and its label 430 to 470. So
  // 450 meets the label, 310 only "below", and 100, 100 neither.
  auto& below = stage.AddBox(*stage.Page, "below", {0, 0}, {200, 200});
  auto& above = stage.AddBox(*stage.Page, "above", {50, 0}, {100, 100});
  auto& label = above.Add("label");  // stops touches, but doesn't answer them
  label.SetSize({40, 40});
  label.Add<Image>();
  CHECK(stage.Tap({450, 300}) == "above:enter above:down above:up above:click above:exit ");
  CHECK(stage.Tap({310, 300}) == "below:enter below:down below:up below:click below:exit ");
  CHECK(stage.Tap({100, 100}) == "");
  // An index past the last sibling puts it at the end, where it is drawn over "above".
  below.SetSiblingIndex(5);
  CHECK(stage.Tap({450, 300}).starts_with("below:enter"));

  auto& front = stage.TheScene.Root().Add("front canvas");
  // The order between canvases decides first: though "other" fills the screen, it gets the tap
  // only once its canvas has order 1.
  front.Add<Canvas>().SetOrder(-1);
  stage.AddBox(front, "other", {0, 0}, {800, 600});
  CHECK(stage.Tap({450, 300}).starts_with("below:enter"));
  front.Get<Canvas>()->SetOrder(1);
  CHECK(stage.Tap({450, 300}).starts_with("other:enter"));
  auto& group = front.Add<CanvasGroup>();
  group.SetBlocksTouches(false);
  CHECK(stage.Tap({450, 300}).starts_with("below:enter"));
}

TEST_CASE("what a mask hides can't be touched") {
  TouchedStage stage;
  auto& window = stage.Page->Add("window");
  window.SetSize({100, 100});
  window.Add<RectMask>();
  // Reaches from 150 to 650, but the window shows only 350 to 450, so 500 lies on the box and is
  // still hidden.
  stage.AddBox(window, "long", {0, 0}, {500, 50});
  CHECK(stage.Tap({400, 300}) != "");
  CHECK(stage.Tap({500, 300}) == "");
}

TEST_CASE("a drag takes the press from the button it began on") {
  TouchedStage stage;
  auto& list = stage.Page->Add("list");
  list.SetSize({400, 400});
  list.Add<Image>();
  list.Add<Dragger>();
  stage.AddBox(list, "row", {0, 0}, {400, 100});
  auto& input = stage.TheInput;
  input.PointerDown({400, 300});
  CHECK(stage.Step() == "row:enter row:down ");
  // 5 pixels are below the DragThreshold of 10, so nothing is told yet.
  input.PointerMove({405, 300});
  CHECK(stage.Step() == "");
  input.PointerMove({430, 300});
  // 30 pixels from the press begin the drag: the row gets its up at once, and the list has the
  // pointer from here on.
  CHECK(stage.Step() == "begin row:up drag ");
  input.PointerUp({440, 300});
  // The last 10 pixels are still told as a drag. The row isn't clicked, as the list that was
  // dragged is not its click target.
  CHECK(stage.Step() == "drag end row:exit ");
}

TEST_CASE("things in the world are met through their camera, also when they are turned") {
  TouchedStage stage;
  auto& root = stage.TheScene.Root();
  auto& camera = root.Add("camera").Add<Camera>();
  camera.Owner().SetPosition({0, 0, -100});
  // Half the screen's height, so one unit is one pixel.
  camera.SetOrthographicSize(300);
  auto add = [&](std::string name, vec2 at, int order) -> Node& {
    auto& node = root.Add(std::move(name));
    node.SetPosition(vec3(at, 0));
    node.SetSize({100, 20});
    node.Add<Listener>();
    node.Add<BoxCollider>();
    node.Add<SortingGroup>().SetOrder(order);
    return node;
  };
  // Covers 350 to 450 across and 290 to 310 in height, exactly as "under" does; the higher order
  // wins.
  auto& card = add("card", {0, 0}, 2);
  add("under", {0, 0}, 1);
  CHECK(stage.Tap({440, 300}).starts_with("card:"));
  // Now it covers 390 to 410 across and 250 to 350 in height: 440, 300 misses it, and 400, 340
  // meets it alone.
  card.SetEuler({0, 0, 90});
  CHECK(stage.Tap({440, 300}).starts_with("under:"));
  CHECK(stage.Tap({400, 340}).starts_with("card:"));

  // A view that covers the screen hands touches on to the world behind it.
  stage.AddBox(*stage.Page, "cover", {0, 0}, {800, 600});
  CHECK(stage.Tap({400, 340}).starts_with("cover:"));
  auto behind = TouchWorld({400, 300}, camera);
  // Both lie under this point, the uppermost first, and the cover on the canvas isn't among them.
  REQUIRE(behind.size() == 2);
  CHECK(behind[0].Met->Name() == "card");
  PointerEvent event;
  // Goes straight to the node without a frame, so gTold is read directly.
  Send(*behind[1].Met, &IPointerDown::OnPointerDown, event);
  CHECK(gTold == "under:down ");
}

TEST_CASE("only the first finger counts unless several are wanted") {
  TouchedStage stage;
  stage.AddBox(*stage.Page, "left", {-100, 0}, {100, 100});
  stage.AddBox(*stage.Page, "right", {100, 0}, {100, 100});
  auto& input = stage.TheInput;
  input.PointerDown({300, 300}, 0);
  input.PointerDown({500, 300}, 1);
  CHECK(stage.Step() == "left:enter left:down ");
  input.PointerUp({300, 300}, 0);
  // This finger was never taken as down, so its lift is ignored as well.
  input.PointerUp({500, 300}, 1);
  CHECK(stage.Step() == "left:up left:click left:exit ");
  input.IsMultiTouch = true;
  input.PointerDown({500, 300}, 1);
  CHECK(stage.Step() == "right:enter right:down ");
  // Tells the box at once; the step after it only collects the text. There is no click, as the
  // press was cancelled.
  input.CancelPointers();
  CHECK(stage.Step() == "right:up right:exit ");
}

TEST_CASE("keys went down for one frame") {
  TouchedStage stage;
  stage.TheInput.KeyDown(Key::Back);
  // KeyDown only queues the key; this step makes it known, and the next one clears it.
  stage.Step();
  CHECK(stage.TheInput.WentDown(Key::Back));
  CHECK(!stage.TheInput.WentDown(Key::Submit));
  stage.Step();
  CHECK(!stage.TheInput.WentDown(Key::Back));
}

TEST_CASE("a handler may end what it belongs to, and one that fails doesn't stop the frame") {
  TouchedStage stage;
  auto& node = stage.AddBox(*stage.Page, "box", {0, 0}, {100, 100});
  auto& button = node.Add<Button>();
  auto first = button.Clicked.Subscribe([&] { node.Destroy(); });
  // The node is destroyed during its click and still hears the exit that ends the tap.
  CHECK(stage.Tap({400, 300}).ends_with("exit "));
  stage.Step();
  CHECK(stage.Tap({400, 300}) == "");

  auto& other = stage.AddBox(*stage.Page, "other", {0, 0}, {100, 100}).Add<Button>();
  int clicks = 0;
  auto fails = other.Clicked.Subscribe([&] {
    ++clicks;
    throw Error("The shop is closed.");
  });
  std::string failure;
  SetUnobservedFailureHandler([&](std::exception_ptr thrown) { failure = MessageOf(thrown); });
  stage.Tap({400, 300});
  // The exception of the first tap must leave neither the button nor the pointer stuck: the second
  // tap runs to its end and counts as well.
  CHECK(stage.Tap({400, 300}).ends_with("exit "));
  CHECK(clicks == 2);
  CHECK(failure == "The shop is closed.");
  // The handler refers to the local failure and must not outlive it.
  SetUnobservedFailureHandler({});
}
