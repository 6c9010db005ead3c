/*
 * Gives code that asks an ITimeService a moment that the test picks: both getters return Now, and
 * the calls about server and boot time do nothing.
 */
#pragma once
#include "base/Object.h"
#include "common/time/ITimeService.h"

namespace Common {

/// For tests: stands still until it is set.
struct HandClock : Object, ITimeService {
  double Now = 1'000'000;
  bool IsSynchronized = true;
  double GetCurrentTime() const override { return Now; }
  double GetCurrentTimeInLocalTimezone() const override { return Now; }
  void UpdateActualBootTime(std::int64_t) override {}
  void SynchronizeWithZebResponseTime(const std::string&, const std::string&) override {}
  bool IsTimeSynchronizedWithServer() const override { return IsSynchronized; }
  void ValidateBootTime() override {}
  // Moves Now itself, and ResetForwardTime leaves it there.
  void AddForwardTime(double seconds) override { Now += seconds; }
  void ResetForwardTime() override {}
};

}  // namespace Common
