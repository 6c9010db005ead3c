/*
 * Keeps the clock in use behind one atomic pointer, which starts at the device's clock. A
 * HandSetClock puts itself there when built and restores the former one when destroyed, so nested
 * ones must go in reverse order.
 */
#include "base/WallClock.h"

#include <ctime>

namespace {
class DeviceClock : public IWallClock {
  Moment UtcNow() const override { return std::chrono::system_clock::now(); }
  std::chrono::seconds LocalOffset(Moment at) const override {
    std::time_t seconds = std::chrono::system_clock::to_time_t(at);
    std::tm local{};
    // localtime_r by itself need not look at the zone again.
    tzset();  // the device may have come to another zone
    localtime_r(&seconds, &local);
    return std::chrono::seconds(local.tm_gmtoff);
  }
};
const DeviceClock kDevice;
std::atomic<const IWallClock*> current = &kDevice;
}  // namespace

const IWallClock& WallClock() { return *current; }

HandSetClock::HandSetClock(Moment now, std::chrono::seconds localOffset)
    : _now(now), _localOffset(localOffset), _former(current.exchange(this)) {}

HandSetClock::~HandSetClock() { current = _former; }
