#include "net/realtime/shared/EmergencyLog.h"

#include <unistd.h>

#include "base/FrameLoop.h"
#include "base/Utf8.h"

namespace Corvane::Logging {

static Ref<IEmergencyLogStorage> gEmergencyStorage;

void EmergencyLogManager::SetEmergencyLogStorage(Ref<IEmergencyLogStorage> storage) {
  if (storage && gEmergencyStorage) throw EmergencyLogStorageAlreadyExistsException();
  gEmergencyStorage = std::move(storage);
}

bool EmergencyLogManager::HasStorage() { return gEmergencyStorage != nullptr; }

void EmergencyLogManager::AddLog(LogLevel level, const LogContext& context, std::string_view tag,
                                 std::string_view message, const std::exception_ptr& failure) {
  if (!gEmergencyStorage) return;
  gEmergencyStorage->AddLog({LocalNow(), level, context, std::string(tag), std::string(message), failure, gettid(),
                             FrameLoop::IsMainThread()});
}

std::vector<EmergencyLogItem> EmergencyLogManager::GetLogs() {
  return gEmergencyStorage ? gEmergencyStorage->GetLogs() : std::vector<EmergencyLogItem>();
}

IWallClock::Moment EmergencyLogManager::LocalNow() {
  auto now = WallClock().UtcNow();
  return now + WallClock().LocalOffset(now);
}

void TimeWindowLogStorage::AddLog(EmergencyLogItem item) {
  while (_symbolsCount >= _minSymbolsCount && !_items.empty() && _now() - _items.front().CreationDt > _windowSize) {
    _symbolsCount -= Utf16Length(_items.front().Message);
    _items.pop_front();
  }
  _symbolsCount += Utf16Length(item.Message);
  _items.push_back(std::move(item));
}

}  // namespace Corvane::Logging
