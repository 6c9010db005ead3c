/*
 * Builds the systems of all set-ups as child controllers, lets them load side by side, and then
 * drives them through one runtime per set-up. A tick goes phase by phase over all set-ups, not
 * set-up by set-up. Once a stop or a clean-up has raised _hasEnded, the remaining set-ups no
 * longer act, even in a tick that is under way.
 */
#include "framework/systems/RunEcsSystemsControllerBase.h"

#include "base/WhenAll.h"

namespace Common::Ecs {

Task<> RunEcsSystemsControllerBase::OnInitialize(std::vector<Ref<EcsFeatureSetup>> setups, CancellationToken token) {
  for (auto& setup : setups) {
    try {
      auto systems = BuildSystemsFromType(setup->GetSystemsTypes());
      Containers.push_back({setup, std::make_unique<EcsFeatureRuntime>(systems)});
      _systems.insert(_systems.end(), systems.begin(), systems.end());
    } catch (...) {
      Logger().Error("Error initializing ecs", std::current_exception());
      throw;
    }
    token.ThrowIfCancelled();
  }
  std::vector<Task<>> initializing;
  // Every system is started before any is awaited, so one that loads slowly does not hold up the
  // next.
  for (auto& system : _systems) initializing.push_back(system->Initialize({}, token));
  co_await WhenAll(std::move(initializing));
  token.ThrowIfCancelled();  // a system that was cancelled while it loaded is no failure, but lacks what it needs
}

EcsFeatureRuntime::Systems RunEcsSystemsControllerBase::BuildSystemsFromType(const std::vector<SystemType>& types) {
  EcsFeatureRuntime::Systems systems;
  for (auto& factory : _systemFactory->FactoriesOf(types)) {
    systems.push_back(
        std::static_pointer_cast<Systems::Infrastructure::EcsSystemController>(Children().Create(factory)));
  }
  return systems;
}

Task<> RunEcsSystemsControllerBase::Running(CancellationToken token) {
  std::vector<Task<>> executing;
  for (auto& system : _systems) {
    executing.push_back(static_cast<ControllerBase&>(*system).Execute(token));
  }
  return WhenAll(std::move(executing));
}

void RunEcsSystemsControllerBase::Tick() {
  // Looks anew each time: systems switch set-ups, and may even stop this controller, while they execute.
  auto forEach = [this](bool isEnabled, auto act) {
    for (auto& [setup, runtime] : Containers) {
      if (!_hasEnded && setup->IsEnabled() == isEnabled) act(*runtime);
    }
  };
  forEach(true, [](auto& runtime) { runtime.ActivateReactiveSystems(); });
  forEach(true, [](auto& runtime) { runtime.Initialize(); });
  // With A in the first set-up and B in the second, both execute before either cleans up.
  forEach(true, [](auto& runtime) { runtime.Execute(); });
  forEach(true, [](auto& runtime) { runtime.Cleanup(); });
  // Comes last, so a set-up that is switched off while the others execute is still torn down in
  // the same tick.
  forEach(false, [](auto& runtime) { runtime.Dispose(); });
  forEach(false, [](auto& runtime) { runtime.DeactivateReactiveSystems(); });
}

void RunEcsSystemsControllerBase::CleanupEcs() {
  _hasEnded = true;
  for (auto& container : Containers) container.Runtime->Dispose();
  for (auto& container : Containers) container.Runtime->DeactivateReactiveSystems();
  // Only after the systems are torn down, since a TearDown() may still need the entities.
  _contexts->Map->Reset();
  _contexts->PlayField->Reset();
  _contexts->Input->Reset();
}

Task<> RunEcsSystemsControllerBase::OnStop(bool) {
  _hasEnded = true;
  SetupsHolder->CleanUp();
  return {};
}

void RunEcsSystemsControllerBase::OnDispose() { Logger().Debug("Dispose ecs controller"); }

}  // namespace Common::Ecs
