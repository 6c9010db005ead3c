#include "engine/scene/Scene.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "common/scene/DravSpace.h"
#include "common/scene/RectPresets.h"
#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"

using namespace Common;
using glm::vec2;
using glm::vec3;

static void CheckNear(vec3 found, vec3 expected) {
  CAPTURE(found.x);
  CAPTURE(found.y);
  CAPTURE(found.z);
  CHECK(glm::distance(found, expected) < 0.01f);
}

TEST_CASE("the playfield is as large as the screen's ratio allows") {
  struct {
    vec2 Screen;
    float Factor;
  } cases[] = {{{2048, 1152}, 0.8333f}, {{2048, 1536}, 1},     {{2340, 1080}, 0.8379f},
               {{2400, 1000}, 0.81f},   {{5000, 1000}, 0.81f}, {{960, 1080}, 1.0313f}};
  auto size = Engine::Screen::Size();
  for (auto& c : cases) {
    Engine::Screen::SetSize(c.Screen);
    CHECK(CanvasExtension::GetPlayfieldScaleFactor().x == doctest::Approx(c.Factor).epsilon(0.0005));
  }
  Engine::Screen::SetSize(size);
  CHECK_FALSE(CanvasExtension::IsWideScreenRatio(16 / 9.f));
  CHECK(CanvasExtension::IsWideScreenRatio(1.78f));
}

TEST_CASE("anchors and pivots by name") {
  Engine::Scene scene;
  auto& node = scene.Root().Add("node");
  struct {
    AnchorPreset Preset;
    vec2 Min, Max;
  } cases[] = {{AnchorPreset::TopLeft, {0, 1}, {0, 1}},
               {AnchorPreset::MiddleRight, {1, 0.5}, {1, 0.5}},
               {AnchorPreset::BottomCenter, {0.5, 0}, {0.5, 0}},
               {AnchorPreset::HorStretchTop, {0, 1}, {1, 1}},
               {AnchorPreset::StretchAll, {0, 0}, {1, 1}}};
  for (auto& c : cases) {
    SetAnchor(node, c.Preset, 3, 4);
    CHECK(node.AnchorMin() == c.Min);
    CHECK(node.AnchorMax() == c.Max);
    CHECK(node.AnchoredPosition() == vec2(3, 4));
  }
  CHECK(GetPivot(PivotPreset(99)) == vec2(0.5f));
}

TEST_CASE("a new pivot may leave the rectangle where it is") {
  Engine::Scene scene;
  auto& parent = scene.Root().Add("parent");
  parent.SetEuler({0, 0, 90});
  auto& node = parent.Add("node");
  node.SetSize({10, 20});
  node.SetScale({2, 3, 1});
  node.SetEuler({0, 0, 30});
  node.SetPosition({5, 6, 7});
  auto corner = [&] { return node.ToWorld(vec3(node.Bounds().Min, 0)); };
  vec3 before = corner();
  SetPivotOnly(node, PivotPreset::TopRight);
  CHECK(node.Pivot() == vec2(1, 1));
  CheckNear(corner(), before);
  SetPivot(node, PivotPreset::BottomLeft);
  CHECK(glm::distance(corner(), before) > 1);
}

TEST_CASE("turning is shared between two nodes") {
  Engine::Scene scene;
  auto& tilt = scene.Root().Add("tilt");
  auto& turn = tilt.Add("turn");
  vec3 angles(0);
  SpaceExtension::RotateInDegreesLikeInDravSpace(
      {0, 0, 0}, {10, 20, 400}, tilt, turn, [&](vec3 now) { angles = now; }, 1);
  for (int i = 0; i < 12; ++i) FrameLoop::Main().Step(0.1);
  CheckNear(tilt.Euler(), {-10, -20, 0});
  CheckNear(turn.Euler(), {0, 0, 400});
  CHECK(angles.z == doctest::Approx(6.9813));
  CHECK(SpaceExtension::LocalPositionLikeInDravSpace({1, 2, 3}) == vec3(1, 2, -3));
}

TEST_CASE("a hint stands above what a camera sees") {
  Engine::Scene scene;
  auto size = Engine::Screen::Size();
  Engine::Screen::SetSize({1000, 500});
  auto& camera = scene.Root().Add("camera").Add<Engine::Camera>();
  camera.Owner().SetPosition({100, 0, -10});
  camera.SetOrthographicSize(5);  // 50 pixels a unit
  auto& board = scene.Root().Add("board");
  board.SetPosition({100, 0, 0});
  auto& card = board.Add("card");
  card.SetPosition({2, 1, 3});
  auto& hints = scene.Root().Add("hints");
  hints.SetPosition({0, 0, 8});
  CheckNear(SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(card, hints, {1, 0, 0}, &camera),
            {650, 300, 8});
  CheckNear(SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(card, hints), {102, 1, 8});

  auto& closer = scene.Root().Add("closer").Add<Engine::Camera>();
  closer.SetOrthographicSize(10);
  CheckNear(SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(card, camera, closer), {4, 2, 13});
  Engine::Screen::SetSize(size);
}
