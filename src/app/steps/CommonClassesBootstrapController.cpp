#include "app/steps/CommonClassesBootstrapController.h"

#include "base/WhenAll.h"

namespace Common {

template <class T>
static Task<> InitializeAll(Many<T> services) {
  std::vector<Task<>> wave;
  for (auto& service : services) wave.push_back(service->Initialize());
  co_await WhenAll(std::move(wave));
}

Task<> CommonClassesBootstrapController::Running(CancellationToken) {
  co_await InitializeAll(_baseInitializes);
  if (!_postBaseInitializes.empty()) {
    co_await InitializeAll(_postBaseInitializes);
    _timeService->ValidateBootTime();
  }
  co_await InitializeAll(_bootstrapInitializes);
}

}  // namespace Common
