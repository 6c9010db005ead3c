#include "net/user/AuthorizationFacade.h"

#include "base/RaisedFlag.h"
#include "net/http/NetworkPackage.h"

namespace UserService {

void AuthorizationFacade::VerifyAuthenticated() const {
  if (!_contexts->IsLoggedIn(false)) throw InvalidOperation("Authentication is required.");
}

std::string AuthorizationFacade::HeldSessionToken() const {
  if (!_contexts->IsLoggedIn(false)) return {};
  return _contexts->AuthorizationContext()->SessionToken.value_or(Token()).Value;
}

Task<std::string> AuthorizationFacade::GetSessionTokenAsync() {
  VerifyAuthenticated();
  if (!_isRenewing && _contexts->IsLoggedIn(true)) co_return HeldSessionToken();
  co_return co_await RefreshSessionTokenAsync();
}

Task<std::string> AuthorizationFacade::RefreshSessionTokenAsync() {
  VerifyAuthenticated();
  if (!_isRenewing) _renewal = SharedTask<std::string>(Renew());
  auto renewal = *_renewal;
  co_return co_await renewal;
}

// The renewal stays in flight while it is announced, so the calls that this sets off get its token even where that is
// already too old by the device's clock. They would renew without end otherwise.
Task<std::string> AuthorizationFacade::Renew() {
  RaisedFlag inFlight(_isRenewing);
  try {
    co_await _refresh->RefreshAsync({});
  } catch (const LoginFailedException&) {
    throw Common::UnauthorizedException("Refresh session token is unavailable. Please authenticate again.");
  }
  auto token = HeldSessionToken();
  SessionTokenUpdated.SafeInvoke(token);
  // A report that is refused with 401 has the session renewed, which must not begin the next report.
  if (!_tracking->IsUnderWay()) _tracking->TrackLoginAsync({}).Forget();
  co_return token;
}

Task<std::string> WebAuthorizationFacade::GetSessionTokenAsync() {
  throw NotSupportedException(
      "In web implementation SessionToken is stored in server-side httponly cookies which makes impossible to get "
      "SessionToken from client code.");
  co_return {};
}

Task<Http::HttpResponse> WebAuthorizedHttpServiceDecorator::SendRequestAsync(Http::HttpRequest request,
                                                                             CancellationToken token) {
  request.SetHeader(UserServiceApiBase::kWithCredentialsHeader, "true");
  auto response = co_await _inner->SendRequestAsync(request, token);
  if (response.StatusCode != Http::NetworkHttpStatus::Unauthorized) co_return response;
  auto authorization = _authorization.Get();
  co_await authorization->RefreshSessionTokenAsync();
  token.ThrowIfCancelled();
  co_return co_await _inner->SendRequestAsync(std::move(request), token);
}

}  // namespace UserService
