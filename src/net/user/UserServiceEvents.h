#pragma once
#include <map>

#include "net/http/Tessaline.h"
#include "net/user/Authenticators.h"

// What the client publishes to the metrics. No event carries a token or a query.

namespace UserService {

struct UserServiceEventBase : Http::ITessalineEvent {
  static constexpr const char* SdkName = "UserService";
  static constexpr const char* SdkVersion = "21.7.0";
};

/// One for each call of an endpoint, however it ends.
struct UserServiceApiCall : UserServiceEventBase {
  std::string Name;  ///< "LoginCall", or "LoginCallFailed" with an exception
  std::string Url;
  std::map<std::string, OptionalText> Values;  ///< the arguments by their names; a record as its JSON
  std::exception_ptr Exception;
};

struct UserServiceFacadeAuthenticatorEvent : UserServiceEventBase {
  UserServiceFacadeAuthenticatorEvent(const IAuthenticator& authenticator, std::string operationName)
      : OperationName(std::move(operationName)),
        AuthenticatorType(ShortName(TypeNameOf(typeid(authenticator)))),
        AuthenticatorCache(authenticator.GetPersistentHash()) {}

  std::string OperationName, AuthenticatorType;
  std::int32_t AuthenticatorCache;
};

struct SessionTokenRefreshCalledEvent : UserServiceEventBase {
  explicit SessionTokenRefreshCalledEvent(std::int32_t hash) : AuthenticatorCache(hash) {}
  virtual const char* Name() const { return "session_token_refresh_called"; }

  std::int32_t AuthenticatorCache;
};

/// A login or logout has overtaken the renewal.
struct SessionTokenRefreshAbortedEvent : SessionTokenRefreshCalledEvent {
  SessionTokenRefreshAbortedEvent(std::int32_t refreshedHash, std::int32_t currentHash)
      : SessionTokenRefreshCalledEvent(refreshedHash), CurrentUserAuthenticatorCache(currentHash) {}
  const char* Name() const override { return "session_token_refresh_aborted"; }

  std::int32_t CurrentUserAuthenticatorCache;
};

struct ApplicationPaused : UserServiceEventBase {};
struct ApplicationResumed : UserServiceEventBase {};

}  // namespace UserService
