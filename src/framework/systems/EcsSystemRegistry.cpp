/*
 * Turns a list of system types into functions that make them from one world's container, and
 * passes over types that were never added.
 */
#include "framework/systems/EcsSystemRegistry.h"

#include "base/Log.h"

namespace Common::Ecs {

EcsSystemRegistry::Create EcsSystemRegistry::Find(SystemType type) {
  if (auto found = _systems.find(type); found != _systems.end()) return found->second;
  if (_missed.insert(type).second) {
    GetLogger<EcsSystemRegistry>()->Information("No system " + DottedName(type->Name) + ": worlds run without it");
  }
  return nullptr;
}

std::vector<CreateFunc> EcsSystemFactory::FactoriesOf(const std::vector<SystemType>& types) const {
  std::vector<CreateFunc> factories;
  for (auto type : types) {
    auto create = _registry->Find(type);
    // Each function holds the world itself, so it may outlive this factory.
    if (create) factories.push_back([create, world = _world]() -> Ref<ControllerBase> { return create(*world); });
  }
  return factories;
}

}  // namespace Common::Ecs
