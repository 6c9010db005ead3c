#include "net/platform/TimeServiceEventsSender.h"

#include <fmt/format.h>

namespace Common {

Task<> TimeServiceEventsSender::Initialize() {
  _received = _time->ServerTimeOffsetReceived.Subscribe([this](const ReceivedServerTimeOffset& received) {
    auto milliseconds = [](double seconds) { return std::int64_t(seconds * 1000); };
    _stream->SendAuthorized(_events->Create("received_server_time_offset")
                                .With("zeb_request_id", received.RequestId)
                                .With("server_utc_string", received.ServerUtcString)
                                .With("server_timestamp", milliseconds(received.ServerTimestamp))
                                .With("client_timestamp", milliseconds(received.ClientTimestamp))
                                .With("received_server_time_offset", milliseconds(received.ReceivedOffset))
                                .With("applied_server_time_offset", milliseconds(received.AppliedOffset))
                                .With("human_offset", OffsetToHumanString(received.ReceivedOffset)));
  });
  _failed = _time->ValidateBootTimeFailed.Subscribe([this](double last, double current) {
    _stream->SendAuthorized(_events->Create("validate_boot_time_failed")
                                .With("last_boot_time", std::int64_t(last))
                                .With("current_boot_time", std::int64_t(current)));
  });
  _succeeded = _time->ValidateBootTimeSucceed.Subscribe([this](double offset) {
    _stream->SendAuthorized(
        _events->Create("validate_boot_time_success").With("last_server_time_offset", std::int64_t(offset)));
  });
  return {};
}

std::string TimeServiceEventsSender::OffsetToHumanString(double offset) {
  auto seconds = std::int64_t(offset);
  if (!seconds) return "0ms";
  std::string text = seconds < 0 ? "-" : "";
  seconds = std::abs(seconds);
  if (auto days = seconds / 86'400) text += fmt::format("{:02}d ", days);
  return text + fmt::format("{:02}h {:02}m {:02}s", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

}  // namespace Common
