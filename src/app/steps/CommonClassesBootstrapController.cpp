/*
 * Initializes the bound services in three waves, each of which must be finished before the next
 * begins.
 */
#include "app/steps/CommonClassesBootstrapController.h"

#include "base/WhenAll.h"

namespace Common {

template <class T>
static Task<> InitializeAll(Many<T> services) {
  std::vector<Task<>> wave;
  // Services of one wave don't wait for one another, so none may rely on another of its own wave.
  for (auto& service : services) wave.push_back(service->Initialize());
  co_await WhenAll(std::move(wave));
}

Task<> CommonClassesBootstrapController::Running(CancellationToken) {
  co_await InitializeAll(_use.Base);
  if (!_use.PostBase.empty()) {
    co_await InitializeAll(_use.PostBase);
    // Runs only if there are services in the second wave, and after they are done.
    _use.Time->ValidateBootTime();
  }
  co_await InitializeAll(_use.Bootstrap);
}

}  // namespace Common
