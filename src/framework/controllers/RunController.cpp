/*
 * Takes a standing controller through its steps, checking its state first where a step may not be
 * due.
 */
#include "framework/controllers/RunController.h"

Task<bool> TryStop(Ref<ControllerBase> controller, bool isForced) {
  if (controller->CurrentState() != ControllerState::Running) co_return false;
  co_await controller->Stop(isForced);
  co_return true;
}

Task<> Kill(Ref<ControllerBase> controller, bool isForced) {
  std::exception_ptr failure;
  try {
    co_await TryStop(controller, isForced);
  } catch (...) {
    // Kept until the disposal below is done, so a failing stop still leaves the controller
    // disposed and its caller still gets the failure.
    failure = std::current_exception();
  }
  if (controller->CurrentState() != ControllerState::Disposed) controller->Dispose();
  if (failure) std::rethrow_exception(failure);
}

Task<bool> TryExecute(Ref<ControllerBase> controller) {
  if (controller->CurrentState() != ControllerState::Initialized) co_return false;
  co_await controller->Execute();
  co_return true;
}

Task<> RunDetail::ExecuteAndStop(Ref<ControllerBase> controller, Task<> initializing) {
  // A failed initialization throws here, so neither Execute nor the stop is reached.
  co_await std::move(initializing);
  co_await controller->Execute();
  co_await TryStop(controller);
}
