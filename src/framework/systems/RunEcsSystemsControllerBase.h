#pragma once
#include "framework/systems/EcsFeatureRuntime.h"
#include "framework/systems/EcsFeatureSetup.h"
#include "framework/systems/EcsSystemRegistry.h"
#include "framework/systems/ExtendedContexts.h"

namespace Common::Ecs {

/// Owns a world and ticks it. Its argument is the set-ups, whose systems become its children. How the ticks come is
/// up to the derived classes. Each is created with contexts of its own: see InstallEcs.
class RunEcsSystemsControllerBase : public Controller<std::vector<Ref<EcsFeatureSetup>>> {
 public:
  RunEcsSystemsControllerBase(Ref<ExtendedContexts> contexts, Ref<EcsFeatureSetupsHolder> setupsHolder,
                              Ref<EcsSystemFactory> systemFactory)
      : SetupsHolder(std::move(setupsHolder)),
        _contexts(std::move(contexts)),
        _systemFactory(std::move(systemFactory)) {}

  const ExtendedContexts& Contexts() const { return *_contexts; }
  /// Every set-up that is switched on initializes if it must, executes, then cleans up, all of them step by step; those
  /// that are switched off are torn down.
  void Tick();
  /// The first system of this class, or none.
  template <class T>
  Ref<T> GetSystemController() const {
    for (auto& system : _systems) {
      if (auto found = std::dynamic_pointer_cast<T>(system)) return found;
    }
    return nullptr;
  }

 protected:
  Task<> OnInitialize(std::vector<Ref<EcsFeatureSetup>> setups, CancellationToken token) override;
  /// Ends at once: the systems run as long as this does, without work of their own between the ticks.
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void OnDispose() override;

  /// Tears everything down and resets the contexts.
  void CleanupEcs();

  const Ref<EcsFeatureSetupsHolder> SetupsHolder;

  struct SystemsContainer {
    Ref<EcsFeatureSetup> Setup;
    std::unique_ptr<EcsFeatureRuntime> Runtime;
  };
  std::vector<SystemsContainer> Containers;

 private:
  EcsFeatureRuntime::Systems BuildSystemsFromType(const std::vector<SystemType>& types);

  Ref<ExtendedContexts> _contexts;
  Ref<EcsSystemFactory> _systemFactory;
  EcsFeatureRuntime::Systems _systems;  // of all set-ups
  bool _hasEnded = false;
};

}  // namespace Common::Ecs
