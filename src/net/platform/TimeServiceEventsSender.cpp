#include "net/platform/TimeServiceEventsSender.h"

#include <fmt/format.h>

#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"

namespace Common {

Task<> TimeServiceEventsSender::Initialize() {
  namespace Names = TimeServiceEventNames;
  namespace Keys = TimeServiceEventFields;
  _received = _time->ServerTimeOffsetReceived.Subscribe([this](const ReceivedServerTimeOffsetEventArgs& received) {
    auto milliseconds = [](double seconds) { return std::int64_t(seconds * 1000); };
    _stream->SendAuthorized(_events->Create(Names::ReceivedServerTimeOffset)
                                .With(Keys::ZebRequestId, received.RequestId)
                                .With(Keys::ServerUtcString, received.ServerUtcString)
                                .With(Keys::ServerTimestamp, milliseconds(received.ServerTimestamp))
                                .With(Keys::ClientTimestamp, milliseconds(received.ClientTimestamp))
                                .With(Keys::ReceivedServerTimeOffset, milliseconds(received.ReceivedOffset))
                                .With(Keys::AppliedServerTimeOffset, milliseconds(received.AppliedOffset))
                                .With(Keys::HumanOffset, OffsetToHumanString(received.ReceivedOffset)));
  });
  _failed = _time->ValidateBootTimeFailed.Subscribe([this](double last, double current) {
    _stream->SendAuthorized(_events->Create(Names::ValidateBootTimeFailed)
                                .With(Keys::LastBootTime, std::int64_t(last))
                                .With(Keys::CurrentBootTime, std::int64_t(current)));
  });
  _succeeded = _time->ValidateBootTimeSucceed.Subscribe([this](double offset) {
    _stream->SendAuthorized(
        _events->Create(Names::ValidateBootTimeSuccess).With(Keys::LastServerTimeOffset, std::int64_t(offset)));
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
