#pragma once
#include <deque>
#include <functional>
#include <vector>

#include "base/Errors.h"
#include "base/WallClock.h"
#include "net/realtime/shared/Logging.h"

// Recent lines of every level, kept in memory so that an alert can tell what led to it.

namespace Corvane::Logging {

struct EmergencyLogItem {
  IWallClock::Moment CreationDt;  ///< local time
  LogLevel Level;
  LogContext Context;
  std::string Tag, Message;
  std::exception_ptr Ex;
  int ManagedThreadId = 0;
  bool HasSyncContext = false;  ///< written on the frame loop's thread
};

class IEmergencyLogStorage {
 public:
  virtual ~IEmergencyLogStorage() = default;
  virtual void AddLog(EmergencyLogItem item) = 0;
  virtual std::vector<EmergencyLogItem> GetLogs() const = 0;
};

class EmergencyLogStorageAlreadyExistsException : public Error {
 public:
  EmergencyLogStorageAlreadyExistsException()
      : Error("IEmergencyLogStorage already set up. Probably you have multiple clients") {}
};

namespace EmergencyLogManager {
/// The process has one storage at a time; none clears it.
void SetEmergencyLogStorage(Ref<IEmergencyLogStorage> storage);
bool HasStorage();
void AddLog(LogLevel level, const LogContext& context, std::string_view tag, std::string_view message,
            const std::exception_ptr& failure);
std::vector<EmergencyLogItem> GetLogs();
IWallClock::Moment LocalNow();
}  // namespace EmergencyLogManager

/// Keeps the lines of the last window, and older ones while the whole text is shorter than the minimum.
class TimeWindowLogStorage : public IEmergencyLogStorage {
 public:
  TimeWindowLogStorage(std::chrono::milliseconds windowSize, size_t minSymbolsCount,
                       std::function<IWallClock::Moment()> dateTimeProvider)
      : _windowSize(windowSize), _minSymbolsCount(minSymbolsCount), _now(std::move(dateTimeProvider)) {}
  void AddLog(EmergencyLogItem item) override;
  std::vector<EmergencyLogItem> GetLogs() const override { return {_items.begin(), _items.end()}; }

 private:
  std::chrono::milliseconds _windowSize;
  size_t _minSymbolsCount, _symbolsCount = 0;
  std::function<IWallClock::Moment()> _now;
  std::deque<EmergencyLogItem> _items;
};

}  // namespace Corvane::Logging
