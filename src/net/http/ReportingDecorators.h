#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "net/http/NetworkPackage.h"

namespace Common {
class CommonEventFactory;
class IAnalyticsStream;
class IApplicationLifecycleNotifier;
class ISegmentationProvider;
class ITimeService;
}  // namespace Common

// The inner decorators of the game's chain: they pass on what an answer tells, and change nothing.

namespace Http {

/// Hands the "Date" of each answer to the time service.
class ServerTimeDecorator : public HttpDecorator {
 public:
  ServerTimeDecorator(Ref<IHttpService> inner, Ref<Common::ITimeService> time)
      : HttpDecorator(std::move(inner)), _time(std::move(time)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<Common::ITimeService> _time;
};

/// Reports the incident that an unsuccessful text answer names.
class HttpErrorDecorator : public HttpDecorator {
 public:
  HttpErrorDecorator(Ref<IHttpService> inner, Ref<NetworkIncidentNotifier> incidents)
      : HttpDecorator(std::move(inner)), _incidents(std::move(incidents)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<NetworkIncidentNotifier> _incidents;
  Ref<ILogger> _logger = GetLogger<HttpErrorDecorator>();
};

enum class HttpAnalyticsRequestStatus { Finished, Rejected, Cancelled, Timeout };

struct HttpAnalyticsCallData {
  std::string Url;
  HttpMethod Method{};
  HttpAnalyticsRequestStatus RequestStatus = HttpAnalyticsRequestStatus::Rejected;
  std::int64_t StartTimestamp = 0, EndTimestamp = 0;
  std::int32_t ResponseStatusCode = 0, RetryCount = 0;
};

/// The events about calls, their flags and their clock. The flags and the stream use the chain themselves, so they are
/// found on first use.
class HttpAnalytics {
 public:
  struct Needs {
    Lazy<Common::ISegmentationProvider> Flags;
    Lazy<Common::IAnalyticsStream> Stream;
    Lazy<Common::CommonEventFactory> Events;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
  };
  explicit HttpAnalytics(Needs needs);

  bool IsTrackTimingEnabled() const;
  bool IsTrackErrorEnabled() const;
  /// Milliseconds that the application has been in front.
  std::int64_t GetTimestamp() const;
  void Track(const std::string& eventName, const HttpAnalyticsCallData& call) const;
  /// "contests/123/runs" becomes "contests/{}/runs".
  static std::string ReplacePathVariables(std::string_view path);

 private:
  void SetInFront(bool isInFront);

  Needs _use;
  double _timeAway = 0;
  std::optional<double> _awaySince;
  Subscription _paused, _focused;
};

/// Measures a call with all its attempts, where a flag asks for it.
class HttpAnalyticsDecorator : public HttpDecorator {
 public:
  HttpAnalyticsDecorator(Ref<IHttpService> inner, Ref<HttpAnalytics> analytics)
      : HttpDecorator(std::move(inner)), _analytics(std::move(analytics)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Task<HttpResponse> SendWithTracking(HttpRequest request, CancellationToken token);
  Ref<HttpAnalytics> _analytics;
};

}  // namespace Http
