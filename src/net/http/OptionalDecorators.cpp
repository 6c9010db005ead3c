/*
 * Three independent wrappers around the inner service: one limits how many calls run at once, one
 * measures each call, one logs each request before it is sent. They leave the answer and any
 * exception of the inner service as they are.
 */
#include "net/http/OptionalDecorators.h"

#include "base/FrameLoop.h"
#include "net/http/Uri.h"

namespace Http {

Task<HttpResponse> ThrottlingDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  // Must stay a named variable: it holds the place until the inner call has ended, by an answer or
  // an exception.
  auto place = co_await _semaphore.Enter(token);
  co_return co_await _inner->SendRequestAsync(std::move(request), token);
}

Task<HttpResponse> TimeTrackingDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  auto elapsed = [start = FrameLoop::Main().Now(Clock::Real)] {
    return std::int64_t((FrameLoop::Main().Now(Clock::Real) - start) * 1000);
  };
  HttpResponse response;
  try {
    // The request is copied, not moved, because the handler below still needs it.
    response = co_await _inner->SendRequestAsync(request, token);
  } catch (...) {
    _logger->TrackTimeForException(elapsed(), request, std::current_exception());
    throw;
  }
  _logger->TrackTimeForResponse(elapsed(), response);
  co_return response;
}

Task<HttpResponse> HttpLoggerDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  auto text = "Http" + ToText(request.Method) + ": " + UriUtil::WithoutQuery(request.Url);
  if (request.Content) text += " (" + std::to_string(request.Content->Content.size()) + " bytes)";
  for (auto& [name, values] : request.Headers) {
    auto lower = ToLowerAscii(name);
    // Compared in lower case, so "X-Token" and "AUTHORIZATION" are masked too; their names still
    // appear.
    bool isSecret = lower.contains("token") || lower == "authorization";
    text += "\n" + name + ":";
    for (auto& value : values) text += "\n " + (isSecret ? "***" : value);
  }
  _logger->Information(text);
  return _inner->SendRequestAsync(std::move(request), std::move(token));
}

}  // namespace Http
