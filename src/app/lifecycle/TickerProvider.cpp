#include "app/lifecycle/TickerProvider.h"

namespace Common {

Task<> TickerProvider::Initialize() {
  std::exchange(_ending, {}).Cancel();  // the game may have begun anew
  Tick(std::static_pointer_cast<TickerProvider>(shared_from_this()), _ending.Token()).Forget();
  return {};
}

// Holds the ticker only while it ticks: it would never end otherwise.
Task<> TickerProvider::Tick(Weak<TickerProvider> ticker, CancellationToken token) {
  constexpr double kInterval = 1;
  for (double next = FrameLoop::Main().Now() + kInterval;; next += kInterval) {
    co_await Delay(next - FrameLoop::Main().Now(), token);
    if (auto alive = ticker.lock()) alive->TickElapsed.SafeInvoke();
  }
}

}  // namespace Common
