/*
 * Hands out a fixed number of places and queues the rest. Enter takes a free place or leaves a
 * Signal in Waiting, and the destructor of a Place passes its place straight to the first waiter
 * that still wants it. Free therefore rises only when nobody takes the place over.
 */
#include "base/AsyncSemaphore.h"

#include <deque>

#include "base/Signal.h"

struct AsyncSemaphore::State {
  std::mutex Lock;
  int Free;
  std::deque<Ref<Signal>> Waiting;
  explicit State(int places) : Free(places) {}
};

AsyncSemaphore::AsyncSemaphore(int places) : _state(std::make_shared<State>(places)) {
  if (places < 0) throw ArgumentError("A semaphore has no fewer than 0 places.", "places");
}

AsyncSemaphore::Place::~Place() {
  if (!_of) return;
  std::lock_guard hold(_of->Lock);
  while (!_of->Waiting.empty()) {
    auto next = std::move(_of->Waiting.front());
    _of->Waiting.pop_front();
    if (next->Set(true)) return;  // the place is handed on; false: that one was cancelled
  }
  ++_of->Free;
}

// Static, with the state by value: the coroutine's frame keeps it alive even if the semaphore ends
// meanwhile.
Task<AsyncSemaphore::Place> AsyncSemaphore::Enter(Ref<State> state, CancellationToken token) {
  token.ThrowIfCancelled();
  auto entered = std::make_shared<Signal>();
  {
    std::lock_guard hold(state->Lock);
    if (state->Free > 0) {
      --state->Free;
      entered->Set(true);
    } else {
      state->Waiting.push_back(entered);
    }
  }
  // Registered outside the lock, as a token cancelled by now runs the callback at once.
  auto cancelled = token.Register([entered] { entered->Set(false); });
  if (!co_await *entered) throw OperationCanceled();
  co_return Place(state);
}
