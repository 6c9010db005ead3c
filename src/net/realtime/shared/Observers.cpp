/*
 * Builds the events that report each step in the choice of a transport. Names of metadata go
 * through MetadataKey, so they share one prefix, and the two failure builders add a reason drawn
 * from the exception.
 */
#include "net/realtime/shared/Observers.h"

#include "net/realtime/shared/Failures.h"

namespace Corvane::CorvaneEventHelpers {

std::string MetadataKey(std::string_view key) { return "event_metadata_" + std::string(key); }

// Sets the level to Info whatever the type, so the failure types need their own builders, which
// warn and carry a reason.
CorvaneEvent BuildStep(CorvaneEventType type, TransportType transport) {
  return {CorvaneEventLevel::Info, type, {{MetadataKey("transport"), ToText(transport)}}};
}

CorvaneEvent BuildPreferredFailed(const std::exception_ptr& failure, TransportType transport) {
  return {
      CorvaneEventLevel::Warn,
      CorvaneEventType::PreferredFailed,
      {{MetadataKey("reason"), BuildTransportFailedReason(failure)}, {MetadataKey("transport"), ToText(transport)}}};
}

CorvaneEvent BuildFallbackFailed(const std::exception_ptr& failure, TransportType transport) {
  return {
      CorvaneEventLevel::Warn,
      CorvaneEventType::FallbackFailed,
      {{MetadataKey("transport"), ToText(transport)}, {MetadataKey("reason"), BuildTransportFailedReason(failure)}}};
}

// Attempts whose root messages are "a" and "b" give "[a, b]"; a failure of another type gives its
// own root message without brackets.
std::string BuildTransportFailedReason(const std::exception_ptr& failure) {
  auto* retries = As<CorvaneRetryConnectionException>(failure);
  if (!retries) return MessageOf(GetRootException(failure));
  std::vector<std::string> messages;
  for (auto& attempt : retries->RetryExceptions) messages.push_back(MessageOf(GetRootException(attempt)));
  return "[" + Join(messages, ", ") + "]";
}

}  // namespace Corvane::CorvaneEventHelpers
