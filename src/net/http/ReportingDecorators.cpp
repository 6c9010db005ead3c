/*
 * Watches calls on their way through the chain and passes on what they tell: the server's time,
 * the incident of a failure, and analytics events about duration and errors. Each decorator awaits
 * the inner service, reports, and then returns the same answer or rethrows the same exception.
 * HttpAnalytics holds the flags and a clock that stands still while the application is away, and
 * its decorator uses both to fill in the call data.
 */
#include "net/http/ReportingDecorators.h"

#include <chrono>
#include <ranges>

#include "base/FrameLoop.h"
#include "base/WallClock.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/FeaturesID.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/time/ITimeService.h"
#include "common/time/RealTime.h"
#include "net/http/DtoFormatter.h"
#include "net/http/Uri.h"

namespace Http {
namespace {
/// Services differ in the type of their "code", so only this is read.
struct ErrorResponse {
  std::string IncidentId;
  static void Describe(Fields<ErrorResponse>& f) { f("incidentId", &ErrorResponse::IncidentId); }
};
}  // namespace

Task<HttpResponse> ServerTimeDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  constexpr std::chrono::minutes kLongestWay{1};
  // Taken before the request is moved into the inner call.
  auto path = UriUtil::Decode(UriUtil::PathOf(request.Url));
  // The difference is taken without its sign below, so an answer is also passed over when the
  // device's clock was set back by a minute or more meanwhile.
  auto sent = WallClock().UtcNow();
  auto response = co_await _inner->SendRequestAsync(std::move(request), token);
  // An answer that waited while the device slept tells a time long past: the game's clock would go back by days.
  bool isFresh = abs(WallClock().UtcNow() - sent) < kLongestWay;
  if (auto* dates = isFresh ? response.TryGetHeader("Date") : nullptr) {
    // A header may have several values; the first that parses is used, as 0 marks a text that is
    // no date.
    auto date =
        std::ranges::find_if(*dates, [](auto& text) { return Common::RealTime::UtcStringToTimestamp(text) != 0; });
    if (date != dates->end()) _time->SynchronizeWithZebResponseTime(path, *date);
  }
  co_return response;
}

Task<HttpResponse> HttpErrorDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  // Read before the request is moved away. Where no text was asked for, the body isn't parsed.
  bool isText = request.WantsText;
  auto response = co_await _inner->SendRequestAsync(std::move(request), token);
  if (!isText || response.IsSuccessStatusCode()) co_return response;
  try {
    auto error = DtoFormatter::Deserialize<std::optional<ErrorResponse>>(response.Content);
    if (error) _incidents->ReportIncident(error->IncidentId);
  } catch (const DtoFormatterException&) {
    _logger->Debug("Parsing error response failed. Status: " + std::to_string(response.StatusCode));
  }
  co_return response;
}

// The subscriptions are the last fields, so the clock's fields are ready before a notice can
// arrive, and the subscriptions go first on destruction.
HttpAnalytics::HttpAnalytics(Needs needs)
    : _use(std::move(needs)),
      _paused(_use.Lifecycle->ApplicationPauses.Subscribe([this](bool isPaused) { SetInFront(!isPaused); })),
      _focused(_use.Lifecycle->ApplicationFocuses.Subscribe([this](bool hasFocus) { SetInFront(hasFocus); })) {}

bool HttpAnalytics::IsTrackTimingEnabled() const {
  return _use.Flags->IsActiveFeature(Common::FeaturesID::HttpTimingMetrics);
}
bool HttpAnalytics::IsTrackErrorEnabled() const {
  return _use.Flags->IsActiveFeature(Common::FeaturesID::HttpErrorMetrics);
}

void HttpAnalytics::SetInFront(bool isInFront) {
  double now = FrameLoop::Main().Now(Clock::Real);
  // Pause and focus notices can both come for one absence, so each adds only the time since the
  // previous one. Away at 10 and again at 11, back at 20: 1 and then 9 seconds are added, 10 in
  // all. A second notice of being in front adds nothing.
  if (_awaySince) _timeAway += now - *_awaySince;
  _awaySince = isInFront ? std::nullopt : std::optional(now);
}

std::int64_t HttpAnalytics::GetTimestamp() const {
  // While away, the time of leaving stands in for now. With 5 seconds away earlier and a new
  // absence from 20 to 30, this gives 15000 throughout; on the return _timeAway becomes 15, and
  // the clock goes on from 15000 without a jump.
  return std::int64_t((_awaySince.value_or(FrameLoop::Main().Now(Clock::Real)) - _timeAway) * 1000);
}

std::string HttpAnalytics::ReplacePathVariables(std::string_view path) {
  std::string replaced;
  std::string_view separator;
  for (auto segment : std::views::split(path, '/')) {
    // In ASCII, '!' to '@' covers digits and much punctuation but no letters. So "123" and "12-3"
    // become "{}", while "v2" and an id with letters in it stay. An empty segment stays empty,
    // which keeps doubled slashes.
    bool isVariable = !segment.empty() && std::ranges::all_of(segment, [](char c) { return c >= '!' && c <= '@'; });
    // Empty for the first segment and "/" from then on, so no slash is added in front.
    replaced.append(std::exchange(separator, "/"));
    replaced.append(isVariable ? "{}" : std::string_view(segment.begin(), segment.end()));
  }
  return replaced;
}

void HttpAnalytics::Track(const std::string& eventName, const HttpAnalyticsCallData& call) const {
  // Covers the making of the event as well, so a failure here is logged and doesn't disturb the
  // call being tracked.
  try {
    auto path = UriUtil::PathOf(call.Url);
    if (!path.contains('/')) throw Error("The address names no service.");
    // For "contests/123/runs" the service name is "contests" and the url "contests/{}/runs";
    // replacing the ids lets calls of one endpoint be counted together.
    _use.Stream->SendAsyncByLogin(_use.Events->Create(eventName)
                                      .With("request_method", ToText(call.Method))
                                      .With("request_status", call.RequestStatus)
                                      .With("request_time_ms", call.EndTimestamp - call.StartTimestamp)
                                      .With("request_url", ReplacePathVariables(path))
                                      .With("response_status", call.ResponseStatusCode)
                                      .With("service_name", path.substr(0, path.find('/')))
                                      .With("retry_count", call.RetryCount));
  } catch (const std::exception&) {
    GetLogger<HttpAnalytics>()->Warning("Failed to track event " + eventName + " for " + call.Url,
                                        std::current_exception());
  }
}

Task<HttpResponse> HttpAnalyticsDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  if (_analytics->IsTrackTimingEnabled() || _analytics->IsTrackErrorEnabled()) {
    return SendWithTracking(std::move(request), std::move(token));
  }
  return _inner->SendRequestAsync(std::move(request), std::move(token));
}

Task<HttpResponse> HttpAnalyticsDecorator::SendWithTracking(HttpRequest request, CancellationToken token) {
  HttpAnalyticsCallData call{.Url = UriUtil::WithoutQuery(request.Url),
                             .Method = request.Method,
                             .StartTimestamp = _analytics->GetTimestamp()};
  // Read once before the call, so a flag that changes while it runs doesn't alter what is reported
  // about it.
  bool tracksTiming = _analytics->IsTrackTimingEnabled(), tracksErrors = _analytics->IsTrackErrorEnabled();
  auto attempts = request.Attempts;
  HttpResponse response;
  std::exception_ptr failure;
  try {
    response = co_await _inner->SendRequestAsync(std::move(request), token);
    call.RequestStatus = HttpAnalyticsRequestStatus::Finished;
  } catch (...) {
    // Kept rather than rethrown at once, so that the events below go out first. Any failure but a
    // NoResponseException leaves the status at its default, Rejected.
    failure = std::current_exception();
    if (As<NoResponseException>(failure)) call.RequestStatus = HttpAnalyticsRequestStatus::Timeout;
  }
  call.EndTimestamp = _analytics->GetTimestamp();
  call.ResponseStatusCode = response.StatusCode;
  call.RetryCount = *attempts;
  if (tracksTiming) _analytics->Track("http_call_timing", call);
  if (tracksErrors && !response.IsSuccessStatusCode()) _analytics->Track("http_call_error", call);
  if (failure) std::rethrow_exception(failure);
  co_return response;
}

}  // namespace Http
