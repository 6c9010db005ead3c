#pragma once
#include "framework/systems/ReactiveEcsSystemController.h"
#include "framework/systems/SystemType.h"

// The base classes and roles of systems, under their short names for all features.

namespace Features {
using Common::Ecs::EntityRef;
using Common::Ecs::EntitySpan;
using Common::Ecs::GetSystemType;
using Common::Ecs::ICleanupSystem;
using Common::Ecs::IExecuteSystem;
using Common::Ecs::IInitializeSystem;
using Common::Ecs::ITearDownSystem;
using Common::Ecs::SystemType;
using Common::Ecs::Systems::Infrastructure::EcsSystemController;
using Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController;
}  // namespace Features
