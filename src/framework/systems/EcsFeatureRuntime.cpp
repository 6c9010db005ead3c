/*
 * Sorts the systems of a set-up by the roles they implement and drives each phase in list order.
 * Execute and Cleanup do nothing before Initialize or after Dispose. The role lists hold plain
 * pointers, which stay valid because the runtime also keeps the references.
 */
#include "framework/systems/EcsFeatureRuntime.h"

namespace Common::Ecs {

using Systems::Infrastructure::ReactiveSystemBase;

EcsFeatureRuntime::EcsFeatureRuntime(const Systems& systems) : _systems(systems) {
  for (auto& system : systems) {
    auto* initialize = dynamic_cast<IInitializeSystem*>(system.get());
    if (initialize) _initialize.push_back(initialize);
    if (auto* execute = dynamic_cast<IExecuteSystem*>(system.get())) {
      auto* reactive = dynamic_cast<ReactiveSystemBase*>(system.get());
      _execute.push_back({execute, reactive ? &reactive->Collected() : nullptr});
    }
    if (auto* cleanup = dynamic_cast<ICleanupSystem*>(system.get())) _cleanup.push_back(cleanup);
    if (auto* tearDown = dynamic_cast<ITearDownSystem*>(system.get())) {
      // The count includes the system itself if it initializes; without that role it is 0, so it
      // is torn down in any case.
      _tearDown.push_back({tearDown, initialize ? _initialize.size() : 0});
    }
  }
}

void EcsFeatureRuntime::ActivateReactiveSystems() {
  if (std::exchange(_isActive, true)) return;
  for (auto& step : _execute) {
    if (step.Collected) step.Collected->Activate();
  }
}

void EcsFeatureRuntime::DeactivateReactiveSystems() {
  _isActive = false;
  for (auto& step : _execute) {
    if (step.Collected) step.Collected->Deactivate();
  }
}

void EcsFeatureRuntime::Initialize() {
  if (_isInitialized) return;
  std::size_t done = 0;
  try {
    for (; done < _initialize.size(); ++done) _initialize[done]->Initialize();
  } catch (...) {
    // If the third system throws, done is 2: steps with After 0 to 2 are torn down, the third and
    // later ones aren't.
    TearDown(done);
    throw;
  }
  _isInitialized = true;
}

// A system may end the world: then the others have nothing to work on any more.
void EcsFeatureRuntime::Execute() {
  // The flag is read before each system, since one of them may call Dispose.
  for (std::size_t i = 0; i < _execute.size() && _isInitialized; ++i) {
    auto [system, collected] = _execute[i];
    if (!collected || !collected->IsEmpty()) system->Execute();
  }
}
void EcsFeatureRuntime::Cleanup() {
  for (std::size_t i = 0; i < _cleanup.size() && _isInitialized; ++i) _cleanup[i]->Cleanup();
}

void EcsFeatureRuntime::Dispose() {
  // Cleared before the teardown, so a Dispose called from within returns at once.
  if (!std::exchange(_isInitialized, false)) return;
  TearDown(_initialize.size());
  for (auto& step : _execute) {
    if (step.Collected) step.Collected->Clear();
  }
}

void EcsFeatureRuntime::TearDown(std::size_t initialized) {
  for (auto& step : _tearDown) {
    if (step.After <= initialized) step.System->TearDown();
  }
}

}  // namespace Common::Ecs
