#pragma once

// What a system does in a tick. It takes the roles it needs.

namespace Common::Ecs {

/// Once, before its set-up first executes, and again each time the set-up was switched off and on.
struct IInitializeSystem {
  virtual ~IInitializeSystem() = default;
  virtual void Initialize() = 0;
};

struct IExecuteSystem {
  virtual ~IExecuteSystem() = default;
  virtual void Execute() = 0;
};

/// Called after all set-ups have executed.
struct ICleanupSystem {
  virtual ~ICleanupSystem() = default;
  virtual void Cleanup() = 0;
};

/// Called when its set-up is switched off or its world ends.
struct ITearDownSystem {
  virtual ~ITearDownSystem() = default;
  virtual void TearDown() = 0;
};

}  // namespace Common::Ecs
