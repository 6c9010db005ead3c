#pragma once
#include <benchmark/benchmark.h>

#include <chrono>

/// Runs the work and its floor by turns and reports both for one item, and their ratio. For
/// BENCHMARK(...)->UseManualTime().
template <class Work, class Floor>
void CompareWithFloor(benchmark::State& state, int items, Work work, Floor floor) {
  auto secondsOf = [](auto& run) {
    auto begin = std::chrono::steady_clock::now();
    run();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  };
  double ours = 0, bare = 0;
  for (auto _ : state) {
    double seconds = secondsOf(work);
    state.SetIterationTime(seconds);
    ours += seconds;
    bare += secondsOf(floor);
  }
  double all = double(state.iterations()) * items;
  state.counters["ns"] = ours / all * 1e9;
  state.counters["floor_ns"] = bare / all * 1e9;
  state.counters["ratio"] = ours / bare;
}
