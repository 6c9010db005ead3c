/*
 * Lets an answer and a waiting coroutine meet at one atomic pointer, where the second to come sees
 * what the first one left. Set queues a waiter that is already there; after an answer,
 * await_suspend returns false and the coroutine goes on at once.
 */
#include "base/Signal.h"

#include "base/FrameLoop.h"
#include "base/Workers.h"

bool Signal::Set(bool answer) {
  auto none = Answer::None;
  if (!_answer.compare_exchange_strong(none, answer ? Answer::Yes : Answer::No)) return false;
  void* frame = _waiting.exchange(&kAnswered, std::memory_order_acq_rel);
  if (!frame) return true;
  auto waiting = std::coroutine_handle<>::from_address(frame);
  if (!_onMainThread) {
    Workers::Run(waiting);
  } else if (FrameLoop::IsMainThread()) {
    FrameLoop::Main().GoOn(waiting);
  } else {
    FrameLoop::Main().Post([waiting] { waiting.resume(); });
  }
  return true;
}

bool Signal::await_suspend(std::coroutine_handle<> waiting) {
  // Must be written before the frame is published below, because Set may read it right after that.
  _onMainThread = FrameLoop::IsMainThread();
  void* none = nullptr;
  return _waiting.compare_exchange_strong(none, waiting.address(), std::memory_order_acq_rel);
}
