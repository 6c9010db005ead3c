#pragma once
#include <limits>

#include "base/AsyncSemaphore.h"
#include "base/Log.h"
#include "net/http/HttpService.h"

// Decorators that a chain may be given; the game's own has none of them.

namespace Http {

/// Lets so many calls through at a time; the others wait.
class ThrottlingDecorator : public HttpDecorator {
 public:
  static constexpr int kOrder = -100;
  ThrottlingDecorator(Ref<IHttpService> inner, int maxRequestCount)
      : HttpDecorator(std::move(inner)), _semaphore(maxRequestCount) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  AsyncSemaphore _semaphore;
};

struct ITimeTrackingLogger {
  virtual ~ITimeTrackingLogger() = default;
  virtual void TrackTimeForResponse(std::int64_t milliseconds, const HttpResponse& response) = 0;
  virtual void TrackTimeForException(std::int64_t milliseconds, const HttpRequest& request,
                                     std::exception_ptr failure) = 0;
};

class TimeTrackingDecorator : public HttpDecorator {
 public:
  static constexpr int kOrder = std::numeric_limits<int>::min();
  TimeTrackingDecorator(Ref<IHttpService> inner, Ref<ITimeTrackingLogger> logger)
      : HttpDecorator(std::move(inner)), _logger(std::move(logger)) {
    if (!_logger) throw ArgumentNull("logger");
  }
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<ITimeTrackingLogger> _logger;
};

/// Writes each request to the log: without its query, its credentials and its body, of which only the size is told.
class HttpLoggerDecorator : public HttpDecorator {
 public:
  explicit HttpLoggerDecorator(Ref<IHttpService> inner) : HttpDecorator(std::move(inner)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<ILogger> _logger = GetLogger<HttpLoggerDecorator>();
};

}  // namespace Http
