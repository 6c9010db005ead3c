/*
 * Turns the three events of the request sender into analytics events. Initialize subscribes to
 * them, and a failure also carries its counts, names and status.
 */
#include "common/configurations/SegmentedConfigsAnalytics.h"

#include <fmt/ranges.h>

namespace Common {

Task<> SegmentedConfigsAnalytics::Initialize() {
  // Without this, a second call would leave two handlers for each event and report it twice.
  _subscriptions.clear();  // the game may begin anew
  _subscriptions.push_back(_notifier->SegmentedConfigLoadingStarted.Subscribe(
      [this] { _stream->SendAsync(_events->Create("segmented_config_started")); }));
  _subscriptions.push_back(_notifier->SegmentedConfigLoadingSucceed.Subscribe(
      [this] { _stream->SendAsync(_events->Create("segmented_config_success")); }));
  _subscriptions.push_back(_notifier->SegmentedConfigLoadingFailed.Subscribe(
      [this](const SegmentedConfigsFailure& failure) { SendFailed(failure); }));
  // Nothing is awaited; this makes the function a coroutine that returns a finished task.
  co_return;
}

// The names are joined by commas, so "a" and "b" are sent as "a,b". When no answer came, both
// lists are empty and only the status tells what happened.
void SegmentedConfigsAnalytics::SendFailed(const SegmentedConfigsFailure& failure) {
  _stream->SendAsync(_events->Create("segmented_config_failed")
                         .With("import_failed_count", std::int32_t(failure.ImportFailed.size()))
                         .With("missing_count", std::int32_t(failure.Missing.size()))
                         .With("import_failed_values", fmt::format("{}", fmt::join(failure.ImportFailed, ",")))
                         .With("missing_values", fmt::format("{}", fmt::join(failure.Missing, ",")))
                         .With("response_status", failure.Status));
}

}  // namespace Common
