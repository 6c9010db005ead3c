/*
 * Runs a world's ticks back to back, on a worker thread or on the calling one, until a token is
 * cancelled or a tick fails. While the worker is busy, stopping waits for it and disposal leaves
 * the systems alone; RunOnEcs() then disposes them itself.
 */
#include "framework/systems/ForceRunEcsSystemController.h"

#include "base/FrameLoop.h"
#include "base/Workers.h"
#include "engine/app/Application.h"

namespace Common::Ecs {

Task<> ForceRunEcsSystemController::RunTicksOnEcs(CancellationToken token) {
  return RunOnEcs(
      [this](const CancellationToken& running) {
        while (!running.IsCancelled()) Tick();
      },
      std::move(token));
}

Task<> ForceRunEcsSystemController::RunOnEcs(std::function<void(const CancellationToken&)> work,
                                             CancellationToken token) {
  token = GetCancellationToken(std::move(token));
  std::exception_ptr failure;
  _isOnWorker = true;
  try {
    co_await RunOnWorker([&] { work(token); });
  } catch (...) {
    // Kept until the flag is down and the systems are disposed; a failure then wins over a
    // cancellation.
    failure = std::current_exception();
  }
  _isOnWorker = false;
  // OnDispose() skipped the systems if it came during the work, so their turn is here.
  if (CurrentState() == ControllerState::Disposed) Children().Dispose();
  if (failure) std::rethrow_exception(failure);
  token.ThrowIfCancelled();
}

Task<> ForceRunEcsSystemController::Stopping(bool isForced) {
  co_await WaitUntil([this] { return !_isOnWorker; });
  co_await RunEcsSystemsControllerBase::Stopping(isForced);
}

void ForceRunEcsSystemController::OnDispose() {
  if (!_isOnWorker) Children().Dispose();
  RunEcsSystemsControllerBase::OnDispose();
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
    // At a target of 50, 10 ms give 0.5 and another tick; 20 ms give 1 and the wait for the next
    // frame.
    if (passed.count() * Engine::Application::TargetFrameRate() < 1) continue;
    co_await NextFrame({}, FramePoint::End);
    start = Clock::now();
  }
}

}  // namespace Common::Ecs
