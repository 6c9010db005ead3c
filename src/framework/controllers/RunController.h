#pragma once
#include "framework/controllers/ControllerBase.h"

// What is done with a controller that stands already. Children().Run and its like create and run one.

/// False when it wasn't Running.
Task<bool> TryStop(Ref<ControllerBase> controller, bool isForced = false);
/// Stops it when it runs, and disposes it.
Task<> Kill(Ref<ControllerBase> controller, bool isForced = false);
/// False when it wasn't Initialized.
Task<bool> TryExecute(Ref<ControllerBase> controller);

/// False when it was initialized before.
template <class T>
Task<bool> TryInitialize(Ref<T> controller, typename T::ArgsType args = NoArgs<typename T::ArgsType>()) {
  if (controller->CurrentState() != ControllerState::None) co_return false;
  co_await controller->Initialize(std::move(args));
  co_return true;
}

namespace RunDetail {
Task<> ExecuteAndStop(Ref<ControllerBase> controller, Task<> initializing);
}

/// Initializes, executes and stops it. It is not disposed.
template <class T>
Task<> Run(Ref<T> controller, typename T::ArgsType args = NoArgs<typename T::ArgsType>()) {
  return RunDetail::ExecuteAndStop(controller, controller->Initialize(std::move(args)));
}
/// The same for its value.
template <class T>
Task<typename T::ResultType> RunForResult(Ref<T> controller,
                                          typename T::ArgsType args = NoArgs<typename T::ArgsType>()) {
  co_await Run(controller, std::move(args));
  co_return controller->Result().Get();
}
/// Executes an initialized controller, no more.
template <class T>
Task<ControllerResult<typename T::ResultType>> StartForResult(Ref<T> controller) {
  co_await controller->Execute();
  co_return controller->Result();
}
/// The same for its value; a cancellation counts more than a value that came all the same.
template <class T>
Task<typename T::ResultType> ExecuteForQuickResult(Ref<T> controller, CancellationToken token = {}) {
  co_await controller->Execute(token);
  token.ThrowIfCancelled();
  co_return controller->Result().Get(
      "Controller result is incomplete but cancellationToken cancellation is not requested.");
}
