#include "net/flags/ApptimLogger.h"

#include "base/Container.h"

namespace Common {

void ApptimLogger::LogMark(const std::string& eventType, std::string_view featureId) {
  if (Passes(featureId)) _logger->Information("{APPTIM_EVENT}: " + eventType);
}

void ApptimLogger::LogStart(const std::string& eventType, std::string_view featureId) {
  if (!Passes(featureId)) return;
  LogMark(eventType + ", START");
  ++_openSpans[eventType];
}

void ApptimLogger::LogStop(const std::string& eventType, std::string_view featureId) {
  if (!Passes(featureId)) return;
  int& open = _openSpans[eventType];
  if (!open) return _logger->Warning("Apptim event " + eventType + " not started");
  --open;
  LogMark(eventType + ", STOP");
}

void InstallApptim(Container& container) { container.Bind<ApptimLogger>().Single(); }

}  // namespace Common
