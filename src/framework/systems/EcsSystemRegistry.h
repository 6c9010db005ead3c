#pragma once
#include <unordered_map>
#include <unordered_set>

#include "framework/systems/EcsSystemController.h"
#include "framework/systems/SystemType.h"

namespace Common::Ecs {

/// The systems that there are. Each feature adds its own when it is installed.
class EcsSystemRegistry {
 public:
  using Create = Ref<Systems::Infrastructure::EcsSystemController> (*)(Container& world);

  template <class... T>
  void Add() {
    ((_systems[GetSystemType<T>()] = [](Container& world) -> Ref<Systems::Infrastructure::EcsSystemController> {
       return world.Make<T>();
     }),
     ...);
  }
  /// None for a system that does not exist yet; the log names it once. Worlds do without it.
  Create Find(SystemType type);
  bool Has(SystemType type) const { return _systems.contains(type); }

 private:
  std::unordered_map<SystemType, Create> _systems;
  std::unordered_set<SystemType> _missed;
};

/// Makes the systems of one world out of what the world's container has and what surrounds it.
class EcsSystemFactory {
 public:
  EcsSystemFactory(Ref<EcsSystemRegistry> registry, Ref<Container> world)
      : _registry(std::move(registry)), _world(std::move(world)) {}
  /// They stand in the order of the names; those that do not exist are left out.
  std::vector<CreateFunc> FactoriesOf(const std::vector<SystemType>& types) const;

 private:
  Ref<EcsSystemRegistry> _registry;
  Ref<Container> _world;
};

}  // namespace Common::Ecs
