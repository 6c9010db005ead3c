#pragma once
#include <cstdint>
#include <string>

#include "base/Event.h"

namespace Common {

/// The game's clock: the device's, corrected by the server's. Timers, daily resets and stored times go by it.
class ITimeService {
 public:
  virtual ~ITimeService() = default;
  Event<> TimeSynchronizedWithServer;

  virtual double GetCurrentTime() const = 0;  ///< Unix seconds
  virtual double GetCurrentTimeInLocalTimezone() const = 0;
  /// Milliseconds since the device started.
  virtual void UpdateActualBootTime(std::int64_t uptime) = 0;
  /// The date of a service's answer.
  virtual void SynchronizeWithZebResponseTime(const std::string& requestId, const std::string& utcString) = 0;
  virtual bool IsTimeSynchronizedWithServer() const = 0;
  /// Whether the stored offset still holds. Once at the start, when the records are loaded.
  virtual void ValidateBootTime() = 0;
  virtual void AddForwardTime(double seconds) = 0;
  virtual void ResetForwardTime() = 0;
};

}  // namespace Common
