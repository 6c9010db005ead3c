#pragma once
#include <cstdint>
#include <string>

#include "base/Object.h"

// What the login flow is asked and what it answers.

namespace Common {

enum class AuthReason { UNKNOWN, START, RESUME, FACEBOOK_STATUS_CHANGED };

enum class AuthState {
  UNKNOWN,
  FRESH_GUEST_LOGIN,
  FRESH_FACEBOOK_LOGIN,
  FRESH_APPLE_LOGIN,
  FACEBOOK_CONNECT,
  FACEBOOK_DISCONNECT,
  VALID_TOKEN_GUEST_LOGIN,
  VALID_TOKEN_FACEBOOK_LOGIN,
};

enum class ResponseStatus {
  Success,
  LoginFailedException,
  LoginBlocked,
  TokenExpiredException,
  DataCenterMismatchException,
  InvalidParams,
  NoInternetException,
  UserInactive,
  UnsupportedClientVersion,
  InternalError,
  LoginNotFound,
  UserBanned,
  UserDeleted,
  UserIsSelfExcluded,
  UserIsTooYoung,
  UserBlocked,
  InvalidClientInputException,
  MissingRequiredClaimsInstallationTokenException,
  InvalidTokenException,
  InstallationTokenGenerationException,
  UserDoesNotExistException,
  UserServiceApiResponseException,
};

/// How an identity joins the account. Values are the server's.
enum class ConnectType { Merge, Link };

struct IUserLoginRequest {
  IUserLoginRequest(AuthReason reason, AuthState state) : Reason(reason), State(state) {}
  virtual ~IUserLoginRequest() = default;
  const AuthReason Reason;
  const AuthState State;
};

struct GuestUserLoginRequest : IUserLoginRequest {
  using IUserLoginRequest::IUserLoginRequest;
};

struct FacebookUserLoginRequest : IUserLoginRequest {
  FacebookUserLoginRequest(std::string accessToken, bool isLimitedLogin, AuthReason reason, AuthState state)
      : IUserLoginRequest(reason, state), AccessToken(std::move(accessToken)), IsLimitedLogin(isLimitedLogin) {}
  const std::string AccessToken;
  const bool IsLimitedLogin;  ///< the token comes from the network's limited login
};

struct AppleIdUserLoginRequest : IUserLoginRequest {
  AppleIdUserLoginRequest(std::string accessToken, AuthReason reason, AuthState state)
      : IUserLoginRequest(reason, state), AccessToken(std::move(accessToken)) {}
  const std::string AccessToken;
};

struct Response {
  ResponseStatus Status = ResponseStatus::Success;
  std::int32_t StatusCode = 0;  ///< the service's own
  std::string ErrorInfo;

  static Response InternalError() { return {ResponseStatus::InternalError, -1, ""}; }
  static std::int32_t ParseStatusCode(const std::string& text, std::int32_t defaultValue);

  bool operator==(const Response& other) const { return Status == other.Status && StatusCode == other.StatusCode; }
  bool operator==(ResponseStatus status) const { return Status == status; }
  std::string ToString() const;  ///< "UserBanned until Monday"
};

struct UserServiceResponse {
  Response Info;
  bool IsNewUser = false;
  std::string SupportToken;
  bool IsOfDevice = true;  ///< false: refuses an account, and the player stays logged in as another user
};

struct BaseUserConnectResponse {
  BaseUserConnectResponse(bool isConfirmed, ConnectType type) : IsConfirmed(isConfirmed), Type(type) {}
  explicit BaseUserConnectResponse(ResponseStatus failure) : Status(failure) {}
  bool IsConfirmed = false;
  ConnectType Type = ConnectType::Merge;
  ResponseStatus Status = ResponseStatus::Success;
};

}  // namespace Common
