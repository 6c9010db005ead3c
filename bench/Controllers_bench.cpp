// A child controller's whole life: created, run, stopped and disposed.
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "framework/controllers/RootController.h"

namespace {
struct Plain : Controller<> {
  Task<> OnInitialize(CancellationToken) override { co_return; }
  Task<> Running(CancellationToken) override { co_return; }
};
struct Root : RootController {
  Root() : RootController(nullptr) {}
  void UnhandledEvent(const ControllerEvent&) override {}
};

void PlainChild(benchmark::State& state) {
  FrameLoop::Main();
  auto root = std::make_shared<Root>();
  root->Initialize().Forget();
  root->Execute().Forget();
  // Plain's methods await nothing, so the time goes to handling the child and not to its work. The
  // factory makes a new one in each round.
  for (auto _ : state) root->Children().RunToDispose([] { return std::make_shared<Plain>(); }).Forget();
  // The root serves all rounds and is disposed after the loop, outside the measured time.
  root->Dispose();
}
BENCHMARK(PlainChild);
}  // namespace
