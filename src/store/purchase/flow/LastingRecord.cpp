/*
 * Gives the doubt about the player's record five seconds of scaled time to end, and tells whether
 * it did.
 */
#include "store/purchase/flow/LastingRecord.h"

#include "base/FrameLoop.h"

namespace Features::Payments {

Task<bool> LastingRecord::WaitForScreen(CancellationToken token) {
  constexpr double kPatienceSeconds = 5;
  Deadline patience(kPatienceSeconds, Clock::Scaled);
  co_await WaitUntil([&] { return !IsInDoubt() || patience.IsOver(); }, token);
  co_return !IsInDoubt();
}

}  // namespace Features::Payments
