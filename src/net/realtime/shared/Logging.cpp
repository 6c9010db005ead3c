/*
 * Decides where a log line goes: the emergency log takes it whatever its level, the handler only
 * when one is set and the mask has the level's bit.
 */
#include "net/realtime/shared/Logging.h"

#include "net/realtime/shared/EmergencyLog.h"

namespace Corvane::Logging {

// UpInfo is 14, so Info passes (14 & 2 = 2) and Debug doesn't (14 & 1 = 0).
static bool ReachesHandler(LogLevel level) { return LogManager::Handler && (int(level) & int(LogManager::LogLevel)); }

bool LogManager::IsHeard(Logging::LogLevel level) { return ReachesHandler(level) || EmergencyLogManager::HasStorage(); }

void LogManager::LogMessage(Logging::LogLevel level, const LogContext& context, std::string_view tag,
                            std::string_view message, const std::exception_ptr& failure) {
  EmergencyLogManager::AddLog(level, context, tag, message, failure);
  if (ReachesHandler(level)) Handler->Log(level, context, tag, message, failure);
}

Logger Logger::About(const std::string& connectionId) const {
  auto logger = *this;
  logger._prefix = "ConnectionId " + connectionId + ": ";
  return logger;
}

}  // namespace Corvane::Logging
