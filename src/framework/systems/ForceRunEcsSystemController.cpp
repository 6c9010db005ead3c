#include "framework/systems/ForceRunEcsSystemController.h"

#include "base/FrameLoop.h"
#include "base/Workers.h"
#include "engine/app/Application.h"

namespace Common::Ecs {

Task<> ForceRunEcsSystemController::RunTicksOnEcs(CancellationToken token) {
  co_await RunOnWorker([this, token] {
    while (!token.IsCancelled()) Tick();
  });
  token.ThrowIfCancelled();
}

void ForceRunEcsSystemController::TickSingleThreadedSynchronous(CancellationToken token) {
  while (!token.IsCancelled()) Tick();
  token.ThrowIfCancelled();
}

Task<> ForceRunEcsSystemController::TickSingleThreadedAsyncByFrameRate(CancellationToken token) {
  using Clock = std::chrono::steady_clock;
  auto start = Clock::now();
  while (!token.IsCancelled()) {
    Tick();
    token.ThrowIfCancelled();
    std::chrono::duration<double> passed = Clock::now() - start;
    if (passed.count() * Engine::Application::TargetFrameRate() < 1) continue;
    co_await NextFrame({}, FramePoint::End);
    start = Clock::now();
  }
}

}  // namespace Common::Ecs
