#pragma once
#include "base/Container.h"
#include "base/SharedTask.h"
#include "common/session/IAuthorizationFacade.h"
#include "net/user/InstallationTracking.h"
#include "net/user/RefreshLastSessionStrategy.h"

namespace UserService {

class AuthorizationFacade : public Object, public Common::IAuthorizationFacade {
 public:
  /// The tracking sends the session token itself, so it is found on first use.
  AuthorizationFacade(Ref<IAuthorizationContextProvider> contexts, Ref<RefreshLastSessionStrategy> refresh,
                      Lazy<TrackLoginStrategy> tracking)
      : _contexts(std::move(contexts)), _refresh(std::move(refresh)), _tracking(std::move(tracking)) {}

  Task<std::string> GetSessionTokenAsync() override;
  Task<std::string> RefreshSessionTokenAsync() override;
  std::string HeldSessionToken() const override;

 private:
  void VerifyAuthenticated() const;
  Task<std::string> Renew();

  Ref<IAuthorizationContextProvider> _contexts;
  Ref<RefreshLastSessionStrategy> _refresh;
  Lazy<TrackLoginStrategy> _tracking;
  std::optional<SharedTask<std::string>> _renewal;
  bool _isRenewing = false;
};

class WebAuthorizationFacade : public AuthorizationFacade {
 public:
  using AuthorizationFacade::AuthorizationFacade;

  Task<std::string> GetSessionTokenAsync() override;
};

/// Has the browser send its cookies. After a 401 it has the session renewed and sends the request once more.
class WebAuthorizedHttpServiceDecorator : public Http::HttpDecorator {
 public:
  WebAuthorizedHttpServiceDecorator(Ref<IHttpService> inner, Lazy<Common::IAuthorizationFacade> authorization)
      : HttpDecorator(std::move(inner)), _authorization(std::move(authorization)) {}

  Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken token) override;

 private:
  Lazy<Common::IAuthorizationFacade> _authorization;
};

}  // namespace UserService
