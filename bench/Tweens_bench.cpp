// 10,000 running tweens: one frame's cost, beside the budget of 0.3 ms.
#include <benchmark/benchmark.h>

#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"

using namespace Engine;

static void TweensOfPlaces(benchmark::State& state) {
  Scene scene;
  for (int i = 0; i < 10000; ++i) {
    auto& node = scene.Root().Add("thing");
    MoveTo(node, Along::X, 100, 1e6f);
  }
  // The tweens are made before this loop, so only the frames are timed, each a sixtieth of a
  // second long.
  for (auto _ : state) FrameLoop::Main().Step(1 / 60.);
}
BENCHMARK(TweensOfPlaces)->Unit(benchmark::kMillisecond);

// Here all tweens read and write one shared float through their two functions, with no node being
// moved.
static void TweensOfValues(benchmark::State& state) {
  Scene scene;
  float value = 0;
  for (int i = 0; i < 10000; ++i) {
    TweenTo(scene.Root(), [&](Node&) { return value; }, [&](Node&, float to) { value = to; }, 5.f, 1e6f);
  }
  for (auto _ : state) FrameLoop::Main().Step(1 / 60.);
}
BENCHMARK(TweensOfValues)->Unit(benchmark::kMillisecond);

// What a frame costs when nothing happens.
static void StillScene(benchmark::State& state) {
  Scene scene;
  for (int i = 0; i < 200; ++i) {
    auto& row = scene.Root().Add("row");
    for (int k = 0; k < 100; ++k) row.Add("thing");
  }
  // Takes the first frame after 200 rows with 100 things each were added, 20,200 nodes, out of the
  // measurement.
  FrameLoop::Main().Step(1 / 60.);
  for (auto _ : state) FrameLoop::Main().Step(1 / 60.);
}
BENCHMARK(StillScene)->Unit(benchmark::kMicrosecond);
