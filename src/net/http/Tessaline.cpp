/*
 * Times a request and publishes the outcome to subscribers, passing the answer or the exception on
 * unchanged. Without subscribers the call goes straight to the inner service, and nothing is
 * measured.
 */
#include "net/http/Tessaline.h"

#include "base/FrameLoop.h"
#include "net/http/Uri.h"

namespace Http {

Event<const ITessalineEvent&>& TessalineManager::Published() {
  static Event<const ITessalineEvent&> published;
  return published;
}

Task<HttpResponse> TessalineDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  if (TessalineManager::Published().HasSubscribers()) return Measure(std::move(request), std::move(token));
  return _inner->SendRequestAsync(std::move(request), std::move(token));
}

Task<HttpResponse> TessalineDecorator::Measure(HttpRequest request, CancellationToken token) {
  HttpCall call;
  // The address must be read before the request is moved into the inner call below.
  call.Url = UriUtil::WithoutQuery(request.Url);
  call.StartTimeUtc = WallClock().UtcNow();
  double start = FrameLoop::Main().Now(Clock::Real);
  HttpResponse response;
  try {
    response = co_await _inner->SendRequestAsync(std::move(request), token);
  } catch (...) {
    // The failure is held back until the event is out, so that failed calls are published too.
    call.Failure = std::current_exception();
  }
  call.StatusCode = response.StatusCode;
  // The clock counts seconds: 0.25 becomes 250, and fractions of a millisecond are cut off.
  call.LatencyMs = std::int64_t((FrameLoop::Main().Now(Clock::Real) - start) * 1000);
  TessalineManager::Publish(call);
  if (call.Failure) std::rethrow_exception(call.Failure);
  co_return response;
}

}  // namespace Http
