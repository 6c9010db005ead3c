/*
 * Sends a request, and sends it again as long as its policy asks for that. The decorator picks the
 * policy by address and wraps the inner service's call in a function of the attempt's index. The
 * shared retry loop then runs that function and waits between attempts.
 */
#include "net/http/Retries.h"

namespace Http {

RetryPolicy RetryPolicy::OnNoResponse(int retries, std::int32_t delayBaselineMs) {
  return {retries, delayBaselineMs, {}, [](auto& failure) { return As<NoResponseException>(failure) != nullptr; }};
}

RetryPolicy RetryPolicy::OnServerErrors(int retries, std::int32_t delayBaselineMs) {
  // Integer division takes in 500 to 599. No test for failures is given, so an exception goes to
  // the caller at once.
  return {retries, delayBaselineMs, [](auto& response) { return response.StatusCode / 100 == 5; }};
}

RetryPolicy RetryPolicy::NetworkDefault() {
  return {3, 1000, {}, [](auto& failure) { return As<NoResponseException>(failure) || As<TimedOut>(failure); }};
}

Task<HttpResponse> RetryHttpServiceDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  auto policy = _policies->GetPolicy(request.Url);
  // The request stays in the closure and is copied for each send, so a later attempt still has its
  // content.
  auto attempt = [inner = _inner, request = std::move(request), token](int index) mutable {
    *request.Attempts = index + 1;
    request.SetHeader("attempt", std::to_string(index + 1));
    return inner->SendRequestAsync(request, token);
  };
  return ExecuteWithRetries<HttpResponse>(std::move(policy), std::move(attempt), token);
}

}  // namespace Http
