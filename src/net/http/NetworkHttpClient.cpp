/*
 * Sends a request once the login is there and folds what comes of it into one NetworkOutcome: the
 * status, a read response, the service's error or the local failure. Most failures thus reach the
 * caller as data, not as exceptions. Subscribers of ResponseReceived see the outcome before the
 * incident is reported and before the caller gets it.
 */
#include "net/http/NetworkHttpClient.h"

#include "base/Timeout.h"

namespace Http {

static constexpr NetworkTimeoutSettings kDefaultTimeouts{100, 500};

static void ReadAnswer(const HttpResponse& response, const std::function<bool(std::string_view)>& read,
                       NetworkOutcome& outcome) {
  using namespace NetworkHttpStatus;
  // Stored before the body is touched, so the status is kept even when reading the body throws.
  outcome.HttpStatusCode = response.StatusCode;
  if (response.IsSuccessStatusCode()) {
    // Other statuses, such as 404, leave neither a valid response nor an error; the outcome then
    // holds just the status.
    outcome.HasValidResponse = read(response.Content);
  } else if (response.StatusCode == BadRequest || response.StatusCode == InternalServerError) {
    outcome.ServerError = DtoFormatter::Deserialize<std::optional<NetworkServerError>>(response.Content);
  }
}

Task<HttpResponse> NetworkHttpClient::SendWhenLoggedIn(HttpRequest request, CancellationToken token) {
  co_await WaitUntil([this] { return _use.Login->IsLoggedIn(); }, token);
  // Checked after the wait for the login, which may have been long. Send turns the exception into
  // a ClientError.
  if (!_use.Online->IsOnline()) throw NoResponseException("IUserOnlineStatusProvider.IsOnline == false");
  // A renewal of the session doesn't heed this call's token: it runs on, and the call ends in time all the same.
  auto response = co_await WithToken(SharedTask(_use.Http->SendRequestAsync(std::move(request), token)), token);
  response.DecodeText();
  co_return response;
}

Task<NetworkOutcome> NetworkHttpClient::Send(HttpRequest request, ResponseReader read, CancellationToken token,
                                             Timeouts timeouts) {
  auto limits = timeouts.value_or(kDefaultTimeouts);
  request.Timeout = limits.RequestAttemptTimeoutMs / 1000.;
  // Taken now because the request is moved away below; the count is read through it after the
  // call.
  auto attempts = request.Attempts;
  NetworkOutcome outcome{.Meta = {.RequestUri = UriUtil::WithoutQuery(request.Url)}};
  auto elapsed = [start = FrameLoop::Main().Now(Clock::Real)] { return FrameLoop::Main().Now(Clock::Real) - start; };

  auto wholeCall = CancellationSource::Linked({token, _use.Lifetime->Token()});
  CancelAfter(wholeCall, limits.RequestFullTimeoutMs / 1000.);
  try {
    ReadAnswer(co_await SendWhenLoggedIn(std::move(request), wholeCall.Token()), read, outcome);
  } catch (const OperationCanceled&) {
    // A cancellation that comes with the end of the lifetime is passed on, so neither the event
    // nor an outcome follows it.
    if (!wholeCall.IsCancelled() || _use.Lifetime->Token().IsCancelled()) throw;
    auto message = "Timeout by " + std::to_string(std::llround(elapsed() * 1000)) + " Ms";
    outcome.ClientError = std::make_exception_ptr(NoResponseException(message, std::current_exception()));
  } catch (const std::exception&) {
    outcome.ClientError = std::current_exception();
  }
  // Measured from before the wait for the login, so it can be longer than the exchange itself.
  outcome.Meta.RoundtripTime = elapsed();
  outcome.Meta.RequestAttemptsCount = *attempts;
  ResponseReceived.SafeInvoke(outcome);
  if (outcome.ServerError) _use.Incidents->ReportIncident(outcome.ServerError->IncidentId);
  co_return outcome;
}

}  // namespace Http
