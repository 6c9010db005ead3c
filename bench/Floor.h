#pragma once
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

/// Runs the work and its floor by turns and reports both for one item, and their ratio. The median counts: other
/// programs on the machine spoil single runs. For BENCHMARK(...)->UseManualTime().
template <class Work, class Floor>
void CompareWithFloor(benchmark::State& state, int items, Work work, Floor floor) {
  auto secondsOf = [](auto& run) {
    auto begin = std::chrono::steady_clock::now();
    run();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  };
  auto median = [](std::vector<double>& seconds) {
    auto middle = seconds.begin() + std::ptrdiff_t(seconds.size() / 2);
    std::ranges::nth_element(seconds, middle);
    return *middle;
  };
  std::vector<double> ours, bare;
  for (auto _ : state) {
    ours.push_back(secondsOf(work));
    state.SetIterationTime(ours.back());
    bare.push_back(secondsOf(floor));
  }
  state.counters["ns"] = median(ours) / items * 1e9;
  state.counters["floor_ns"] = median(bare) / items * 1e9;
  state.counters["ratio"] = median(ours) / median(bare);
}
