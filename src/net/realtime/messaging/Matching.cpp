/*
 * Finds out which push server to connect to. The matcher asks the producer for parameters, and the
 * API sends them as headers and checks the answer. A 401 makes the matcher ask for fresh
 * parameters, for a limited number of rounds; other failures end the match at once. Producer and
 * API wrap their exceptions in classes of their own, which lets the error texts name the stage.
 */
#include "net/realtime/messaging/Matching.h"

#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/shared/Texts.h"

namespace Messaging::Matching {

// Absent parameters give "null", an empty set gives an empty text, and others look like "{a: 1, b:
// 2}".
std::string DictionaryToString(const MatchingParameters& parameters) {
  if (!parameters) return "null";
  std::vector<std::string> entries;
  for (auto& [name, value] : *parameters) entries.push_back(name + ": " + value);
  return entries.empty() ? "" : "{" + Corvane::Join(entries, ", ") + "}";
}

void MessagingMatchResponse::Describe(Fields<MessagingMatchResponse>& f) {
  f("token", &MessagingMatchResponse::Token);
  f("address", &MessagingMatchResponse::Address);
  f("destination", &MessagingMatchResponse::Destination);
}

Task<MatchingParameters> CallbackMessagingMatchingParametersProducer::GetMatchingParameters(CancellationToken token) {
  try {
    co_return co_await Corvane::TimeoutHelpers::ProduceWithTimeout(_callback, _timeoutMs, token);
  } catch (const OperationCanceled&) {
    throw MatchingParametersProducerCancelledException(std::current_exception());
  } catch (...) {
    // A time-out of the callback lands here too, so it counts as a failure and not as a
    // cancellation.
    throw MatchingParametersProducerException(std::current_exception());
  }
}

Task<MessagingMatchResponse> MessagingMatchingApi::MatchAsync(MatchingParameters parameters, CancellationToken token) {
  Corvane::Http::CorvaneHttpRequest request{Corvane::Http::CorvaneHttpMethod::Post, _url};
  if (parameters) {
    // Each parameter becomes a header with a single value, replacing one of the same name.
    for (auto& [name, value] : *parameters) request.Headers[name] = {value};
  }
  try {
    auto answer = (co_await _httpClient->SendAsync<MessagingMatchResponse>(std::move(request), token)).Content;
    // The checks stand inside the try, so a blank field is reported and wrapped like a failed
    // request.
    Corvane::ValidationHelpers::NotBlank(answer.Address, "address");
    Corvane::ValidationHelpers::NotBlank(answer.Destination, "destination");
    Corvane::ValidationHelpers::NotBlank(answer.Token, "token");
    co_return answer;
  } catch (const OperationCanceled&) {
    throw MessagingMatchingApiCancelledException(std::current_exception());
  } catch (...) {
    Report(std::current_exception());
    throw MessagingMatchingApiException(std::current_exception());
  }
}

// Tells the observer only of the kinds below; an HTTP time-out, for one, passes without a report.
// The caller throws in either case.
void MessagingMatchingApi::Report(const std::exception_ptr& failure) const {
  using namespace Corvane::Http;
  using enum MessagingMatchingApiError;
  if (As<CorvaneConnectionHttpException>(failure)) _observer->Error(RequestFailed, "", failure);
  if (auto* status = As<CorvaneStatusHttpException>(failure)) {
    _observer->Error(NonSuccessStatusCode, std::to_string(status->HttpCode), failure);
  }
  if (As<CorvaneContentHttpException>(failure)) _observer->Error(DeserializeFailed, "", failure);
  if (As<Corvane::CorvaneValidationException>(failure)) _observer->Error(InvalidResponse, MessageOf(failure), nullptr);
}

Task<MessagingMatchResponse> MessagingMatcher::MatchAsync(CancellationToken token) {
  auto log = GetLogger("MessagingMatcher");
  log.Debug("Start MatchAsync");
  const int delayMs = _use.RotationAttemptDelayMs;
  MatchingParameters refused;
  // Stays in place only if no round was refused, for example with zero attempts.
  auto finalError = std::make_exception_ptr(Error("Unexpected way on match"));
  // A round that only waits counts as well. With 3 rounds, a refusal in the first and unchanged
  // parameters in the second leave one more request.
  for (int attempt = 0; attempt < _use.RotationAttempts; ++attempt) {
    auto parameters = co_await _use.Producer->GetMatchingParameters(token);
    // Sending the refused parameters again would bring another 401, so the round is spent waiting
    // for the producer to have new ones.
    if (parameters == refused) {
      log.Warn("Delay {} ms to update matching parameters because of 401 http response", delayMs);
      co_await Corvane::DelayMs(delayMs, token);
      continue;
    }
    try {
      auto response = co_await _use.Api->MatchAsync(parameters, token);
      // Remembered across calls, so that a later refusal of the same parameters can be recognised
      // as expiry.
      _lastMatched = parameters;
      _lastMatchTime = WallClock().UtcNow();
      log.Info("Successful match on {} attempt", attempt + 1);
      // The time is worked out from the round, not measured: success in the third round with 1000
      // ms reports 2000.
      if (attempt > 0) _use.Observer->OnSuccessfulMatchAfterRetry(attempt * delayMs);
      co_return response;
    } catch (const MessagingMatchingApiException& error) {
      // The retry layer rethrows a 401 unwrapped, so it is found directly as the inner exception.
      if (!As<Corvane::Http::CorvaneUnauthorizedHttpException>(error.Inner())) {
        log.Warn("Got exception on match: {}", error.what());
        throw;
      }
      // Only the first refusal of a call is looked at. Parameters that matched before and are
      // refused now have expired, and their age since that match is reported.
      if (!refused && parameters == _lastMatched) {
        _use.Observer->OnExpiredMatchParametersGot(MillisecondsOf(WallClock().UtcNow() - _lastMatchTime));
      }
      // Kept so that the caller gets the real 401 once the rounds are used up.
      finalError = std::current_exception();
      refused = parameters;
    }
  }
  if (refused) {
    // Must come before the log line below, which prints the values; the loop no longer needs them
    // for comparing.
    for (auto& [name, value] : *refused) value = "***";  // a session token
  }
  log.Error("{} rotation attempts is exceeded after {} ms. Match unauthorized with {}", _use.RotationAttempts,
            _use.RotationAttempts * delayMs, DictionaryToString(refused));
  _use.Observer->OnFailedMatchAfterRetry(_use.RotationAttempts * delayMs);
  std::rethrow_exception(finalError);
}

}  // namespace Messaging::Matching
