#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"

class ControllerBase;

/// Where a controller stands in its life. Nothing leads back.
enum class ControllerState {
  None = 0,  ///< made, not initialized yet
  Initialized = 100,
  Running = 200,  ///< also after its work has ended, until somebody stops it
  Stopping = 300,
  Stopped = 400,
  Faulted = 500,
  Disposed = 600,
};
const char* ToString(ControllerState state);

struct ControllerStateChangedArgs {
  ControllerState Previous, New;
};

/// Whether a controller can come to `state` after `other`.
constexpr bool IsReachableFrom(ControllerState state, ControllerState other) { return state >= other; }

enum class WaitForStateResult {
  NeverReached,  ///< it went past the state without entering it
  Reached,
  Skipped,  ///< it was past the state before the wait
};
/// Waits until the controller is exactly in this state. A cancellation ends the wait at once.
Task<WaitForStateResult> WaitForStateExact(Ref<ControllerBase> controller, ControllerState expected,
                                           CancellationToken token = {});
