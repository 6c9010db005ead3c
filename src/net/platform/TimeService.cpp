#include "net/platform/TimeService.h"

#include <cmath>

#include "common/time/RealTime.h"

namespace Common {

static constexpr double kOffsetNetworkLagThreshold = 180, kTimeTolerance = 60;

TimeService::TimeService(Ref<IRepository<UnsyncedData>> device, Ref<IDeviceInfo> deviceInfo)
    : _device(std::move(device)), _deviceInfo(std::move(deviceInfo)) {
  TimeService::UpdateActualBootTime(_deviceInfo->GetSystemUptime());
  _cachedBootTime = _actualBootTime;
}

static double MeasureBootTime(std::int64_t uptime) {
  return std::trunc(RealTime::GetCurrentUtcTime() - double(uptime) / 1000);
}

/// The clock may have been set since the last measurement, and a single wrong answer ends an offer or a bonus for good.
double TimeService::CurrentBootTime() const {
  constexpr double kRounding = 1;
  double bootTime = MeasureBootTime(_deviceInfo->GetSystemUptime());
  return std::abs(bootTime - _actualBootTime) > kRounding ? bootTime : _actualBootTime;
}

double TimeService::GetCurrentTime() const {
  return RealTime::GetCurrentUtcTime() + (_cachedBootTime - CurrentBootTime()) + _serverTimeOffset.value_or(0) +
         _forwardTimeOffset;
}

double TimeService::GetCurrentTimeInLocalTimezone() const { return GetCurrentTime() + GetCurrentUtcOffsetInSeconds(); }

void TimeService::UpdateActualBootTime(std::int64_t uptime) { _actualBootTime = MeasureBootTime(uptime); }

void TimeService::SynchronizeWithZebResponseTime(const std::string& requestId, const std::string& utcString) {
  if (utcString.empty()) return;
  double server = RealTime::UtcStringToTimestamp(utcString), client = RealTime::GetCurrentUtcTime();
  double offset = std::nearbyint(server - client);
  if (std::abs(offset) < kOffsetNetworkLagThreshold) offset = 0;
  if (_hasZebServerTime && std::abs(offset - *_serverTimeOffset) <= kTimeTolerance) return;

  // All of it before anybody hears of it: the offset already holds what the device's clock was set by.
  UpdateActualBootTime(_deviceInfo->GetSystemUptime());
  _cachedBootTime = _actualBootTime;
  _serverTimeOffset = offset;
  _hasZebServerTime = true;
  TimeSynchronizedWithServer.SafeInvoke();
  if (_device->Get()) {
    Update(*_device, [&](UnsyncedData& data) {
      data.LastBootTime = _cachedBootTime;
      data.LastServerTimeOffset = offset;
    });
  }
  ServerTimeOffsetReceived.SafeInvoke({requestId, utcString, server, client, server - client, offset});
}

void TimeService::ValidateBootTime() {
  auto stored = _device->Get();
  if (stored->LastBootTime == 0) {
    Update(*_device, [&](UnsyncedData& data) { data.LastBootTime = _actualBootTime; });
  } else if (std::abs(stored->LastBootTime - _actualBootTime) > kTimeTolerance) {
    ValidateBootTimeFailed.SafeInvoke(stored->LastBootTime, _actualBootTime);
  } else {
    ValidateBootTimeSucceed.SafeInvoke(stored->LastServerTimeOffset);
    _serverTimeOffset = stored->LastServerTimeOffset;
    TimeSynchronizedWithServer.SafeInvoke();
  }
}

}  // namespace Common
