#pragma once
#include <vector>

#include "framework/systems/ReactiveEcsSystemController.h"

namespace Common::Ecs {

/// The living systems of a set-up, by role.
class EcsFeatureRuntime {
 public:
  using Systems = std::vector<Ref<Systems::Infrastructure::EcsSystemController>>;

  explicit EcsFeatureRuntime(const Systems& systems);

  void ActivateReactiveSystems();
  /// They forget what they have collected.
  void DeactivateReactiveSystems();
  /// Once, until it is disposed. When a system fails, those before it are torn down again.
  void Initialize();
  void Execute();
  void Cleanup();
  /// Tears down what is initialized.
  void Dispose();

 private:
  struct ExecuteStep {
    IExecuteSystem* System;
    Collector* Collected;  // of a reactive system: most of them have nothing to do in a tick
  };
  struct TearDownStep {
    ITearDownSystem* System;
    std::size_t After;  // how many systems are initialized by the time this one is
  };
  void TearDown(std::size_t initialized);

  Systems _systems;
  std::vector<IInitializeSystem*> _initialize;
  std::vector<ExecuteStep> _execute;
  std::vector<ICleanupSystem*> _cleanup;
  std::vector<TearDownStep> _tearDown;
  bool _isInitialized = false;
  bool _isActive = false;
};

}  // namespace Common::Ecs
