#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "net/platform/DeviceInfo.h"

namespace Common {

/// Seconds; the first two since 1970.
struct ReceivedServerTimeOffsetEventArgs {
  std::string RequestId, ServerUtcString;
  double ServerTimestamp, ClientTimestamp, ReceivedOffset, AppliedOffset;
};

struct ITimeServiceEventsProvider {
  virtual ~ITimeServiceEventsProvider() = default;
  Event<const ReceivedServerTimeOffsetEventArgs&> ServerTimeOffsetReceived;
  Event<double, double> ValidateBootTimeFailed;  ///< the stored boot time, the measured one
  Event<double> ValidateBootTimeSucceed;         ///< the stored offset
};

/// The device's clock with the server's offset. Setting the device's clock moves the boot time that is measured with it
/// by as much, which is taken out again. Main thread only.
class TimeService : public ITimeService, public ITimeServiceEventsProvider {
 public:
  TimeService(Ref<IRepository<UnsyncedData>> device, Ref<IDeviceInfo> deviceInfo);

  double GetCurrentTime() const override;
  double GetCurrentTimeInLocalTimezone() const override;
  void UpdateActualBootTime(std::int64_t uptime) override;
  void SynchronizeWithZebResponseTime(const std::string& requestId, const std::string& utcString) override;
  bool IsTimeSynchronizedWithServer() const override { return _serverTimeOffset.has_value(); }
  void ValidateBootTime() override;
  void AddForwardTime(double seconds) override { _forwardTimeOffset = std::max(0., _forwardTimeOffset + seconds); }
  void ResetForwardTime() override { _forwardTimeOffset = 0; }

 private:
  double CurrentBootTime() const;

  Ref<IRepository<UnsyncedData>> _device;
  Ref<IDeviceInfo> _deviceInfo;
  double _cachedBootTime = 0;  // goes with the offset
  double _actualBootTime = 0;
  std::optional<double> _serverTimeOffset;
  double _forwardTimeOffset = 0;
  bool _hasZebServerTime = false;  // the offset is from an answer of this run
};

}  // namespace Common
