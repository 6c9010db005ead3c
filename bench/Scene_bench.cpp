/*
 * Measures what a large tree of interface nodes costs per frame or per query. Each benchmark
 * builds its own Screenful and lets it run three frames before the timed loop, so building and the
 * first layout don't count. Two of them then step the shared frame loop, once with nothing changed
 * and once with one row resized. The other two leave the loop alone and call a single part
 * directly: the search for what lies under a point, and the refresh of the draw list after a row
 * is shown or hidden.
 */
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"

using namespace Engine;

namespace {
/// 200 lists of 50 rows, each with a button: 20,000 nodes and more.
struct Screenful {
  Scene TheScene;
  Input TheInput;
  // Ends up as the last row of the last list, the one that the benchmarks change. The scene owns
  // it.
  Node* Row = nullptr;
  Screenful() {
    auto& canvas = TheScene.Root().Add("Canvas");
    canvas.Add<Canvas>();
    for (int i = 0; i < 200; ++i) {
      auto& list = canvas.Add("List");
      list.SetSize({100, 2000});
      list.Add<VerticalLayoutGroup>();
      for (int n = 0; n < 50; ++n) {
        Row = &list.Add("Row");
        Row->SetSize({100, 30});
        Row->Add<Image>();
        auto& button = Row->Add("Button");
        button.SetSize({20, 20});
        button.Add<Image>();
        button.Add<Button>();
      }
    }
    for (int i = 0; i < 3; ++i) Step();
  }
  void Step() { FrameLoop::Main().Step(1. / 60); }
};
}  // namespace

static void StillScreen(benchmark::State& state) {
  Screenful screen;
  for (auto _ : state) screen.Step();
}
BENCHMARK(StillScreen)->Unit(benchmark::kMicrosecond);

static void OneRowGrows(benchmark::State& state) {
  Screenful screen;
  for (float height = 30; auto _ : state) {
    // Switches between 30 and 40, so that each frame finds a real change; setting the same height
    // again could cost nothing.
    screen.Row->SetSize({100, height = height == 30 ? 40 : 30});
    screen.Step();
  }
}
BENCHMARK(OneRowGrows)->Unit(benchmark::kMicrosecond);

static void FindTouched(benchmark::State& state) {
  Screenful screen;
  for (auto _ : state) benchmark::DoNotOptimize(TouchFirst({-50, -50}));
}
BENCHMARK(FindTouched)->Unit(benchmark::kMicrosecond);

static void OneRowBlinks(benchmark::State& state) {
  Screenful screen;
  for (auto _ : state) {
    screen.Row->SetActive(!screen.Row->IsActive());
    // No frame is stepped, so this is the cost of the list without the rest of a frame. The row
    // changes state each time, and its button goes with it.
    benchmark::DoNotOptimize(DrawList::Current().Refresh());
  }
}
BENCHMARK(OneRowBlinks)->Unit(benchmark::kMicrosecond);
