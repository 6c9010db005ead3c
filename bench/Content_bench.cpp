// Loading built content: what a start and a level wait for. Every load is a first one: nothing keeps the assets.
#include <benchmark/benchmark.h>

#include "base/RunToEnd.h"
#include "engine/content/Catalogue.h"

using namespace Engine;

static void OpenCatalogue(benchmark::State& state) {
  for (auto _ : state) {
    // Made anew in each round, so the time holds the construction as well as Initialize.
    auto catalogue = std::make_shared<Catalogue>(ContentPlaces{FindInstalledContent()});
    RunToEnd(catalogue->Initialize());
  }
}
BENCHMARK(OpenCatalogue)->Unit(benchmark::kMillisecond);

template <class T>
static void Load(benchmark::State& state, const char* key) {
  // Opened before the loop, so only the loads are timed.
  auto catalogue = std::make_shared<Catalogue>(ContentPlaces{FindInstalledContent()});
  RunToEnd(catalogue->Initialize());
  for (auto _ : state) {
    // The result is dropped at once, so nothing here holds the asset for the next round. The
    // captures live in the lambda, not in the coroutine, and the lambda is gone after this
    // statement: RunToEnd has to finish the task before that.
    RunToEnd([&]() -> Task<> { co_await catalogue->Load<T>(key); }());
  }
}
static void LoadImage(benchmark::State& state, const char* key) { Load<ImageData>(state, key); }
BENCHMARK_CAPTURE(LoadImage, cards, "Common_Cards")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadImage, interface, "Interface")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadImage, background, "PlayfieldMap1_1")->Unit(benchmark::kMillisecond);

static void LoadLevels(benchmark::State& state) { Load<FileData>(state, "MapConfig_1"); }
BENCHMARK(LoadLevels)->Unit(benchmark::kMillisecond);

static void LoadMusic(benchmark::State& state) { Load<SoundData>(state, "music_meadow"); }
BENCHMARK(LoadMusic)->Unit(benchmark::kMillisecond);
