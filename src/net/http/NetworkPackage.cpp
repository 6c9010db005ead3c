/*
 * Puts the outcome of a call into words for the log and picks the level by whether the call
 * succeeded, failed or ended as neither.
 */
#include "net/http/NetworkPackage.h"

#include <fmt/format.h>

namespace Http {

void NetworkServerError::Describe(Fields<NetworkServerError>& f) {
  f("code", &NetworkServerError::Code);
  f("message", &NetworkServerError::Message);
  f("incidentId", &NetworkServerError::IncidentId);
}

std::string NetworkPackageMeta::ToString() const {
  // Whole minutes are split off first: 3725.5 seconds are 62 minutes, shown as 01:02 and the
  // remaining 05.5000000 seconds.
  auto minutes = std::int64_t(RoundtripTime / 60);
  return fmt::format("Uri {}\nRoundtripTime {:02}:{:02}:{:010.7f}]\nRequestAttemptsCount {}\n", RequestUri,
                     minutes / 60, minutes % 60, RoundtripTime - double(minutes * 60), RequestAttemptsCount);
}

std::string NetworkOutcome::ErrorText() const {
  std::string text;
  if (ServerError) {
    text = fmt::format("Server error\nCode {}\nMessage {}]\nIncidentId {}\n", ServerError->Code, ServerError->Message,
                       ServerError->IncidentId);
  }
  if (ClientError) text += "Client error\n" + DescribeFailure(ClientError) + "\n";
  return text;
}

void LogErrorWithMeta(ILogger& logger, LogLevel level, const NetworkOutcome& package) {
  logger.Log(level, "Request failed - " + package.Meta.ToString() + "Error " + package.ErrorText());
}

void LogNetworkPackage(ILogger& logger, const NetworkOutcome& package,
                       std::initializer_list<std::int32_t> ignoredErrorCodes) {
  // A missing answer matches whatever code is asked for. With an empty list nothing is asked, so
  // even a missing answer counts as unexpected.
  auto isIgnored = [&](std::int32_t code) { return package.HasServerError(code) || package.IsNoResponseException(); };
  if (package.IsSuccess()) {
    logger.Information("Request succeed - " + package.Meta.ToString());
  } else if (package.HasError()) {
    bool isExpected = std::ranges::any_of(ignoredErrorCodes, isIgnored);
    LogErrorWithMeta(logger, isExpected ? LogLevel::Information : LogLevel::Debug, package);
  } else {
    // Reached, for example, by a 404, for which the client sets no error, or by a 200 whose reader
    // returned false.
    logger.Error("Request unmanaged - " + package.Meta.ToString());
  }
}

}  // namespace Http
