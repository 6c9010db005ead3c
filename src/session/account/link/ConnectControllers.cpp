/*
 * Turns a Facebook or Apple login request into an authenticator and asks the user service about
 * it. Initialization has to come first, as it sets the authenticator that both controllers use.
 * One controller only evaluates; the other evaluates and then connects if allowed. Both turn
 * service errors into a result.
 */
#include "session/account/link/ConnectControllers.h"

namespace Common::Account {

template <class TResult>
Task<> IdentityController<TResult>::OnInitialize(Ref<IUserLoginRequest> request, CancellationToken) {
  using namespace UserService::Authenticators;
  auto clientType = _clientType->GetClientType();
  if (auto* apple = dynamic_cast<AppleIdUserLoginRequest*>(request.get())) {
    _authenticator = std::make_shared<AppleIdToken>(clientType, apple->AccessToken);
  } else if (auto* facebook = dynamic_cast<FacebookUserLoginRequest*>(request.get()); !facebook) {
    throw ArgumentError("Only a Facebook or Apple identity can be connected.", "request");
  } else if (facebook->IsLimitedLogin) {
    // The two kinds of Facebook token need different authenticators, so the request's flag must
    // match the login that produced the token.
    _authenticator = std::make_shared<FacebookLimitedLoginToken>(clientType, facebook->AccessToken);
  } else {
    _authenticator = std::make_shared<FacebookAccessToken>(clientType, facebook->AccessToken);
  }
  return {};
}
// The template's body is visible only in this source file, so a controller with another result
// type needs its own instantiation here.
template class IdentityController<EvaluateConnectController::ResultType>;
template class IdentityController<BaseUserConnectResponse>;

auto EvaluateConnectController::RunningForResult(CancellationToken token) -> Task<ResultType> {
  try {
    co_return co_await _users->EvaluateConnectAsync(_authenticator, token);
  } catch (const Error&) {
    Logger().Error("Evaluate connect exception", std::current_exception());
  }
  co_return std::nullopt;
}

Task<BaseUserConnectResponse> ConnectLoginController::RunningForResult(CancellationToken token) {
  try {
    auto evaluation = co_await _users->EvaluateConnectAsync(_authenticator, token);
    // A refused connect isn't an error: the answer comes back unconfirmed, and the Facebook
    // confirmation then signs in instead.
    if (evaluation.ConnectAvailable) co_await Connect(token);
    co_return BaseUserConnectResponse(evaluation.ConnectAvailable, evaluation.ConnectType);
  } catch (const Error&) {
    Logger().Error("Connect exception", std::current_exception());
  }
  co_return BaseUserConnectResponse(ResponseStatus::InternalError);
}

/// A connect ends with a new login. Without the mark the watchdog would log the guest in again meanwhile.
Task<> ConnectLoginController::Connect(CancellationToken token) {
  auto mark = [this](bool isSet) {
    Update(*_runtime, [=](RuntimeData& runtime) { runtime.IsUnderLoginWork = isSet; });
  };
  mark(true);
  try {
    co_await _users->ConnectAsync(_authenticator, token);
  } catch (...) {
    // Catches everything, cancellation included, so that no way out leaves the mark set.
    mark(false);
    throw;
  }
  mark(false);
}

}  // namespace Common::Account
