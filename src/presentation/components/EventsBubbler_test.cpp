#include "presentation/components/EventsBubbler.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace {
struct TappedStone : Engine::Component, Engine::IPointerClick {
  static void Describe(Fields<TappedStone>&) {}
  void OnPointerClick(Engine::PointerEvent&) override { ++Taps; }
  int Taps = 0;
};
}  // namespace

TEST_CASE("a tap goes through the scroll view to the world, a drag only scrolls") {
  using namespace Engine;
  Scene scene;
  Input input;
  Screen::SetSize({800, 600});
  auto& camera = scene.Root().Add("Camera").Add<Camera>();
  camera.Owner().SetPosition({0, 0, -100});
  camera.SetOrthographicSize(300);
  auto& stone = scene.Root().Add("Stone").Add<TappedStone>();
  stone.Owner().Add("Area").Add<BoxCollider>().SetBox({0, 0}, {400, 100});

  auto& window = scene.Root().Add("Canvas").Add<Canvas>().Owner().Add("Window");
  window.SetSize({800, 600});
  window.Add<Image>();
  auto& content = window.Add("Content");
  content.SetSize({60000, 600});
  auto& scroll = window.Add<ScrollView>();
  scroll.SetContent(content);
  window.Add<Features::Map::Views::EventsBubbler>().Setup(camera, scroll);

  auto stroke = [&](vec2 from, float by) {
    input.PointerDown(from);
    input.PointerMove(from + vec2(by / 2, 0));
    input.PointerUp(from + vec2(by, 0));
    FrameLoop::Main().Step(1. / 60);
    return std::exchange(stone.Taps, 0);
  };
  CHECK(stroke({400, 300}, 0) == 1);
  CHECK(stroke({400, 300}, 15) == 1);
  CHECK(stroke({400, 500}, 0) == 0);
  CHECK(stroke({400, 300}, -150) == 0);
  CHECK(content.Position().x < -70);
}
