#pragma once
#include "framework/systems/RunEcsSystemsControllerBase.h"

namespace Common::Ecs {

/// Ticks its world as fast as it can, when asked to. The code that asks also tears the world down.
class ForceRunEcsSystemController : public RunEcsSystemsControllerBase {
 public:
  ForceRunEcsSystemController(Ref<ExtendedContexts> contexts, Ref<EcsFeatureSetupsHolder> setupsHolder,
                              Ref<EcsSystemFactory> systemFactory)
      : RunEcsSystemsControllerBase(std::move(contexts), std::move(setupsHolder), std::move(systemFactory)) {
    HandleChildrenDisposalManually = true;
  }

  /// On a worker thread until the token is cancelled, which is how this always ends, back on the main thread, unless a
  /// tick fails. A stop or a disposal cancels it too; the systems then end after the tick that is under way.
  Task<> RunTicksOnEcs(CancellationToken token);
  /// Work that ticks the world by itself, on a worker thread. It ends as the ticks above do, but may also come to an
  /// end of its own.
  Task<> RunOnEcs(std::function<void(const CancellationToken&)> work, CancellationToken token);
  /// The same on the calling thread, without a pause.
  void TickSingleThreadedSynchronous(CancellationToken token);
  /// Runs as many ticks in each frame as its time allows.
  Task<> TickSingleThreadedAsyncByFrameRate(CancellationToken token);

 protected:
  Task<> Stopping(bool isForced) override;
  void OnDispose() override;

 private:
  bool _isOnWorker = false;
};

}  // namespace Common::Ecs
