/*
 * Checks that the holes reported by ShownThings follow the target through changes of the window's
 * size. A button on one canvas is the target, a hole on the lessons' canvas lies around it, and
 * after each resize the reported area must match the hole's own node to within one pixel.
 */
#include "tutorials/core/TutorialCanvas.h"

#include <doctest/doctest.h>

#include <glm/geometric.hpp>

#include "base/FrameLoop.h"
#include "engine/EngineComponents.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/views/HighlightViews.h"

using namespace Common::Tutorial;
using Engine::vec2;

TEST_CASE("words keep away from where the hole in the dark lies now, whatever size the window gets") {
  Engine::RegisterEngineComponents();
  Engine::RegisterComponents<TutorialCanvas, TutorialHoleView>();
  Engine::Scene scene;
  auto former = Engine::Screen::Size();
  Engine::Screen::SetSize({1280, 720});
  auto add = [&](std::string_view json) -> Engine::Node& {
    auto top = Engine::ReadTree(json);
    auto& node = *top;
    scene.Root().Adopt(std::move(top));
    return node;
  };
  auto& button = *add(R"({"components": ["Canvas", "CanvasScaler"], "children": [
    {"name": "Button", "position": [200, -300], "size": [400, 130]}]})")
                      .FindBelow("Button");
  auto& canvas = *add(R"({"components": ["Canvas", "CanvasScaler", "TutorialCanvas"], "children": [
    {"name": "_highlighterLocation", "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0], "children": [
      {"name": "Dark", "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0], "components": ["TutorialHoleView"],
       "children": [{"name": "_highlightedAreaRectTransform", "position": [200, -300], "size": [500, 200]}]}]},
    {"name": "_backgroundLocation"}, {"name": "_foregroundLocation"}]})")
                      .Get<TutorialCanvas>();
  auto& hole = *canvas.Owner().GetBelow<TutorialHoleView>();
  // The same middle and size as the highlighted node in the tree above, because the checks compare
  // the two. It is set before PointAt, so both belong to the first look.
  hole.ShrinksTo = {{200, -300}, {500, 200}};
  canvas.PointAt(button, nullptr);

  // A wider window, a squarer one, and then the first size again, which shows that nothing is left
  // over from the moves between.
  for (vec2 size : {vec2(2340, 1080), {2048, 1536}, {1280, 720}}) {
    CAPTURE(size.x);
    Engine::Screen::SetSize(size);
    // CatchUp runs from the canvas's update, so frames have to pass before anything is compared.
    for (int frames = 0; frames < 3; ++frames) FrameLoop::Main().Step(0);
    auto shown = canvas.ShownThings();
    auto seen = AreaOnScreen(hole.HighlightedAreaRectTransform(), nullptr);
    REQUIRE(shown.size() == 1);
    CHECK(glm::distance(shown[0].Min, seen.Min) < 1);
    CHECK(glm::distance(shown[0].Max, seen.Max) < 1);
  }
  // The screen's size is shared by the whole process, so later tests get back the one they had.
  Engine::Screen::SetSize(former);
}
