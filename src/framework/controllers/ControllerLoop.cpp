/*
 * Both loops refuse a controller that is not Running and then end by its cancellation token.
 */
#include "framework/controllers/ControllerLoop.h"

#include "framework/controllers/ControllerErrors.h"

static void CheckIsRunning(ControllerBase& controller) {
  if (controller.CurrentState() == ControllerState::Running) return;
  throw ControllerInvalidStateException(controller, "You can't use async loops, while controller is not running");
}

Task<> LoopAsync(ControllerBase& controller, std::function<bool()> condition,
                 std::function<Task<>(CancellationSource)> body, FramePoint point) {
  CheckIsRunning(controller);
  CancellationSource loop;
  // Either source ends the loop: the body through the one it is given, the controller through its
  // own token.
  auto token = GetLinkedToken(loop.Token(), controller.GetCancellationToken());
  while (!token.IsCancelled() && condition()) {
    co_await body(loop);
    // The wait is not given the token, so a cancellation does not throw here; the next check of
    // the condition sees it and the loop returns normally.
    co_await NextFrame({}, point);
  }
}

Task<> Latch(ControllerBase& controller, std::function<bool()> condition, FramePoint point) {
  CheckIsRunning(controller);
  // WaitUntil ends when its condition comes true, Latch when its own turns false, hence the
  // negation.
  co_await WaitUntil(std::not_fn(std::move(condition)), controller.GetCancellationToken(), point);
}
