// Loading and saving the record of a player at level 5,000.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "common/player/queries/SetToLevel.h"
#include "common/player/storage/DataStores.h"
#include "engine/app/Application.h"

using namespace Common;

namespace {
const std::string kFolder =
    (std::filesystem::temp_directory_path() / ("player_bench_" + std::to_string(getpid()))).string();

const PlayerData& Sample() {
  static const PlayerData player = [] {
    PlayerData made;
    SetProgressToLevel(made, made, MainMapLevelNumber(5000), 3);
    int number = 0;
    for (auto& crop : made.CropsPlayed) {
      for (auto& level : crop->LevelsPlayed) {
        level->NumStarted = number % 9 + 1;
        level->HighScore = 1000 + number++ * 7919 % 50'000;
      }
    }
    return made;
  }();
  return player;
}
Ref<SaveStore> OpenStore() {
  return std::make_shared<SaveStore>(std::make_shared<FilePersistentStorage>(kFolder), std::make_shared<BrmEncoder>());
}

void SavePlayer(benchmark::State& state) {
  auto store = OpenStore();
  for (auto _ : state) store->Set("PlayerData", Sample());
}
/// All that a save costs the main thread; a worker makes the text and frees the copy. It must stay under 1 ms.
void SnapshotOnTheMainThread(benchmark::State& state) {
  Engine::Application::KeepLargeBlocks();  // freed pages stay with the process
  for (auto _ : state) {
    auto copy = std::make_shared<PlayerData>(DeepCopy(Sample()));
    state.PauseTiming();
    copy = nullptr;
    state.ResumeTiming();
  }
}
void LoadPlayer(benchmark::State& state) {
  OpenStore()->Set("PlayerData", Sample());
  for (auto _ : state) {
    PlayerData player;
    Populate(OpenStore()->GetText("PlayerData"), player);
    benchmark::DoNotOptimize(player);
  }
  std::filesystem::remove_all(kFolder);
}
BENCHMARK(SavePlayer)->Unit(benchmark::kMillisecond);
BENCHMARK(SnapshotOnTheMainThread)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadPlayer)->Unit(benchmark::kMillisecond);
}  // namespace
