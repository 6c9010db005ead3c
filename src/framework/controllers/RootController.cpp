/*
 * Publishes the running root through one global and an event: Running sets it, OnStop clears it.
 */
#include "framework/controllers/RootController.h"

// Weak, so the global never keeps a root alive.
static Weak<RootController> gInstance;

Ref<RootController> RootController::Instance() { return gInstance.lock(); }

Event<Ref<RootController>>& RootController::Initialized() {
  static Event<Ref<RootController>> initialized;
  return initialized;
}

void RootController::SetInstance(Ref<RootController> root) {
  // Assigned before the event fires, so a listener that calls Instance() sees the same root as its
  // argument.
  gInstance = root;
  Initialized()(root);
}

Task<> RootController::OnInitialize(CancellationToken) { return {}; }

Task<> RootController::Running(CancellationToken) {
  SetInstance(Self(this));
  return {};
}

Task<> RootController::OnStop(bool) {
  SetInstance(nullptr);
  return {};
}

bool RootController::HandleEvent(const ControllerEvent& event) {
  UnhandledEvent(event);
  return true;
}

void RootController::LogError(const std::exception_ptr& failure) { std::rethrow_exception(failure); }
