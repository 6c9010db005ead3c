/*
 * Names the states and waits for one of them. The wait first settles what the present state
 * already decides; otherwise it listens to StateChanged until the state is entered or passed, or
 * the token is cancelled.
 */
#include "framework/controllers/ControllerState.h"

#include "base/CompletionSource.h"
#include "framework/controllers/ControllerBase.h"

const char* ToString(ControllerState state) {
  switch (state) {
    case ControllerState::None: return "None";
    case ControllerState::Initialized: return "Initialized";
    case ControllerState::Running: return "Running";
    case ControllerState::Stopping: return "Stopping";
    case ControllerState::Stopped: return "Stopped";
    case ControllerState::Faulted: return "Faulted";
    case ControllerState::Disposed: return "Disposed";
  }
  return "";
}

Task<WaitForStateResult> WaitForStateExact(Ref<ControllerBase> controller, ControllerState expected,
                                           CancellationToken token) {
  token.ThrowIfCancelled();
  // Equality has to be tested first: IsReachableFrom also holds for equal states and would give
  // Skipped.
  if (controller->CurrentState() == expected) co_return WaitForStateResult::Reached;
  if (IsReachableFrom(controller->CurrentState(), expected)) co_return WaitForStateResult::Skipped;

  CompletionSource<WaitForStateResult> reached;
  auto changed = controller->StateChanged.Subscribe([reached, expected](ControllerStateChangedArgs change) {
    if (change.New == expected) {
      reached.TrySetResult(WaitForStateResult::Reached);
    } else if (!IsReachableFrom(expected, change.New)) {
      // Waiting for Stopped (400), a change to Running (200) keeps the wait, while one to Disposed
      // (600) ends it, since 400 >= 600 is false.
      reached.TrySetResult(WaitForStateResult::NeverReached);
    }
  });
  auto cancelled = token.Register([reached] { reached.TrySetCanceled(); });
  co_return co_await reached;
}
