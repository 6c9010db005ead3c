#pragma once
#include "framework/systems/RunEcsSystemsControllerBase.h"

namespace Common::Ecs {

/// Ticks its world as fast as it can, when asked to. Whoever asks also tears the world down.
class ForceRunEcsSystemController : public RunEcsSystemsControllerBase {
 public:
  using RunEcsSystemsControllerBase::RunEcsSystemsControllerBase;

  /// On a worker thread until the token is cancelled, which is how this always ends, back on the main thread, unless a
  /// tick fails.
  Task<> RunTicksOnEcs(CancellationToken token);
  /// The same on the calling thread, without a pause.
  void TickSingleThreadedSynchronous(CancellationToken token);
  /// As many ticks in each frame as its time allows.
  Task<> TickSingleThreadedAsyncByFrameRate(CancellationToken token);
};

}  // namespace Common::Ecs
