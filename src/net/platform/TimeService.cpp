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

double TimeService::GetCurrentTime() const {
  return RealTime::GetCurrentUtcTime() + (_cachedBootTime - _actualBootTime) + _serverTimeOffset.value_or(0) +
         _forwardTimeOffset;
}

double TimeService::GetCurrentTimeInLocalTimezone() const { return GetCurrentTime() + GetCurrentUtcOffsetInSeconds(); }

void TimeService::UpdateActualBootTime(std::int64_t uptime) {
  _actualBootTime = std::trunc(RealTime::GetCurrentUtcTime() - double(uptime) / 1000);
}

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
