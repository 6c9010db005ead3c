/*
 * Supplies an ITimeService that reads the device's clock plus a forward shift. AddForwardTime adds
 * to the shift, which both getters carry, and ResetForwardTime clears it; the calls about server
 * and boot time do nothing.
 */
#pragma once
#include "base/Container.h"
#include "common/time/ITimeService.h"
#include "common/time/RealTime.h"

namespace Common {

/// The clock of the device, which no server corrects.
class UncorrectedTime : public ITimeService {
 public:
  double GetCurrentTime() const override { return RealTime::GetCurrentUtcTime() + _forward; }
  // The zone's offset is that of the real moment, not of the shifted one.
  double GetCurrentTimeInLocalTimezone() const override { return GetCurrentTime() + GetCurrentUtcOffsetInSeconds(); }
  void UpdateActualBootTime(std::int64_t) override {}
  void SynchronizeWithZebResponseTime(const std::string&, const std::string&) override {}
  bool IsTimeSynchronizedWithServer() const override { return false; }
  void ValidateBootTime() override {}
  void AddForwardTime(double seconds) override { _forward += seconds; }
  void ResetForwardTime() override { _forward = 0; }

 private:
  double _forward = 0;
};

inline void InstallTimeFallback(Container& container) {
  container.Bind<UncorrectedTime>().As<ITimeService>().Single().Fallback();
}

}  // namespace Common
