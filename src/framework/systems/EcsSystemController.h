#pragma once
#include "framework/controllers/Controller.h"
#include "framework/systems/SystemRoles.h"

namespace Common::Ecs::Systems::Infrastructure {

/// A system of an entity world. A runner creates it as its child, made by what its one constructor asks for: the
/// world's contexts among them. Being a controller it has a logger, events and a lifetime; what it does in a tick are
/// its roles.
class EcsSystemController : public Controller<> {
 protected:
  /// The place for what must stand before the first system's Initialize().
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override { return {}; }
  /// For the system's own tasks: cancelled when its world ends.
  CancellationToken DisposeCancellation() const { return GetCancellationToken(); }
};

}  // namespace Common::Ecs::Systems::Infrastructure
