#pragma once
#include "framework/systems/EcsSystemRegistry.h"

namespace Common::Ecs::Installer {

/// Binds the runners, each of which comes with a new world, and what all worlds share. The world of a force runner gets
/// what its systems need from the sub-container that made it.
void InstallEcs(Container& container);

/// For the installers of features, after InstallEcs: set-ups may name these systems from now on.
template <class... T>
void BindEcsSystems(Container& container) {
  container.Resolve<EcsSystemRegistry>()->Add<T...>();
}

}  // namespace Common::Ecs::Installer
