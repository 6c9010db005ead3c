/*
 * Looks once a frame whether the deadline has passed, then cancels. The state is held weakly
 * across each wait, so a running timer keeps no source alive.
 */
#include "base/Timeout.h"

static Task<> CancelLater(Weak<CancellationState> state, double seconds, Clock clock) {
  Deadline end(seconds, clock);
  while (!end.IsOver()) {
    co_await NextFrame();
    auto alive = state.lock();
    if (!alive || alive->IsCancelled()) co_return;
  }
  if (auto alive = state.lock()) alive->Cancel();
}

void CancelAfter(const CancellationSource& source, double seconds, Clock clock) {
  CancelLater(source._state, seconds, clock).Forget();
}
