#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/session/Availability.h"
#include "net/http/HttpService.h"

namespace Common {
class CommonEventFactory;
class IAnalyticsStream;
class IAuthorizationFacade;
}  // namespace Common

// The outer decorators of the game's chain: they decide whether a call leaves at all.

namespace Http {

// The causes inside the NoResponseException of a refused call.
struct BlackoutMaintenanceModeException : Error {
  BlackoutMaintenanceModeException() : Error("The services are down for maintenance.") {}
};
struct MultipleTabsExceptions : Error {
  MultipleTabsExceptions() : Error("The session is open on another device.") {}
};

/// Switches the maintenance on with a 523 of code 10109 and off with any other answer, and refuses calls meanwhile.
class BlackoutMaintenanceHttpDecorator : public HttpDecorator {
 public:
  BlackoutMaintenanceHttpDecorator(Ref<IHttpService> inner, Ref<Common::IBlackoutMaintenanceSwitch> maintenance)
      : HttpDecorator(std::move(inner)), _maintenance(std::move(maintenance)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<Common::IBlackoutMaintenanceSwitch> _maintenance;
};

class SessionValidationAnalytics {
 public:
  SessionValidationAnalytics(Lazy<Common::IAnalyticsStream> stream, Lazy<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}
  void SendSessionResponseCode(std::int32_t code, const std::string& incidentId, bool canProcess) const;

 private:
  Lazy<Common::IAnalyticsStream> _stream;
  Lazy<Common::CommonEventFactory> _events;
};

/// Reports the session code of each 401, and refuses calls from the one on that says that the session is open
/// elsewhere.
class SessionValidationHttpDecorator : public HttpDecorator {
 public:
  SessionValidationHttpDecorator(Ref<IHttpService> inner, Ref<Common::IMultipleTabsActivityProvider> multipleTabs,
                                 Ref<SessionValidationAnalytics> analytics)
      : HttpDecorator(std::move(inner)), _multipleTabs(std::move(multipleTabs)), _analytics(std::move(analytics)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<Common::IMultipleTabsActivityProvider> _multipleTabs;
  Ref<SessionValidationAnalytics> _analytics;
  Ref<ILogger> _logger = GetLogger<SessionValidationHttpDecorator>();
};

/// Sends the session token. After a 401 it has the token renewed and sends the request once more.
class AuthorizedHttpServiceDecorator : public HttpDecorator {
 public:
  AuthorizedHttpServiceDecorator(Ref<IHttpService> inner, Lazy<Common::IAuthorizationFacade> authorization)
      : HttpDecorator(std::move(inner)), _authorization(std::move(authorization)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Lazy<Common::IAuthorizationFacade> _authorization;
};

/// Cancelled when the application quits: no call and no wait between attempts outlives the game.
class NetworkLifetime {
 public:
  NetworkLifetime();
  CancellationToken Token() const { return _source.Token(); }

 private:
  CancellationSource _source;
  Subscription _quitting;
};

class LifetimeDecorator : public HttpDecorator {
 public:
  LifetimeDecorator(Ref<IHttpService> inner, Ref<NetworkLifetime> lifetime)
      : HttpDecorator(std::move(inner)), _lifetime(std::move(lifetime)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<NetworkLifetime> _lifetime;
};

}  // namespace Http
