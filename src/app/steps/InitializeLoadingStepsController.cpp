/*
 * Creates the bound loading steps, sorts them into groups by their order and runs one group after
 * the other.
 */
#include "app/steps/InitializeLoadingStepsController.h"

#include "base/WhenAll.h"
#include "framework/controllers/RunController.h"

namespace Common {

Task<> InitializeLoadingStepsController::Running(CancellationToken token) {
  // The map keeps its keys sorted: steps of the orders 2, 1 and 2 run as the one with 1 first,
  // then both with 2 together.
  std::map<int, std::vector<Ref<BaseLoadingStepController>>> groups;
  for (auto& factory : _steps) {
    auto step = Children().Create(*factory);
    groups[step->Order()].push_back(step);
  }
  for (auto& [order, group] : groups) {
    // A cancel between two groups keeps the next one from starting.
    token.ThrowIfCancelled();
    std::vector<Task<>> runs;
    for (auto& step : group) runs.push_back(RunToDispose(step, token));
    co_await WhenAll(std::move(runs));
  }
}

Task<> InitializeLoadingStepsController::RunToDispose(Ref<BaseLoadingStepController> step, CancellationToken token) {
  co_await step->Initialize({}, token);
  co_await step->Execute(token);
  co_await Kill(step);
}

}  // namespace Common
