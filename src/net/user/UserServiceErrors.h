#pragma once
#include "base/Errors.h"
#include "net/http/ApiRefusal.h"
#include "net/user/Authenticators.h"

namespace UserService {

// ---- the client's own

/// The stored session is of no use: only a full login helps.
class LoginFailedError : public Error {
  using Error::Error;
};

/// The client has nothing for this kind of credential, or on this platform.
class NotSupportedError : public Error {
  using Error::Error;
};

class UserIsTooYoungError : public Error {
 public:
  UserIsTooYoungError(std::string supportToken, std::exception_ptr inner)
      : Error("User is too young.", std::move(inner)), SupportToken(std::move(supportToken)) {}
  const std::string SupportToken;
};

/// Base of the failures of joining an account. The service's refusal is the inner error.
class AccountConnectError : public Error {
 public:
  const Ref<IAuthenticator> TargetUserAuthenticator;

 protected:
  AccountConnectError(const std::string& what, const Ref<IAuthenticator>& target, std::exception_ptr inner)
      : Error(what + " Target user " + target->ToString(), std::move(inner)), TargetUserAuthenticator(target) {}
};
struct AccountConnectUnavailableError : AccountConnectError {
  AccountConnectUnavailableError(const Ref<IAuthenticator>& target, std::exception_ptr inner)
      : AccountConnectError("Connect unavailable for specified accounts pair.", target, std::move(inner)) {}
};
struct AccountEvaluateConnectFailedError : AccountConnectError {
  AccountEvaluateConnectFailedError(const Ref<IAuthenticator>& target, std::exception_ptr inner)
      : AccountConnectError("Failed to evaluate connect.", target, std::move(inner)) {}
};

// ---- the service's refusals

/// An unsuccessful answer without a readable error record.
struct UserServiceApiResponseError : Http::ApiResponseError {
  explicit UserServiceApiResponseError(Http::HttpResponse response) : ApiResponseError(std::move(response)) {}
  const std::string& ResponseContent() const { return Response.Content; }
};

struct UserServiceErrorResponse : Http::ApiErrorRecord {
  std::string SupportToken;
  static void Describe(Fields<UserServiceErrorResponse>& f);
};

/// A refusal with an error record. Each service has its own table from the code to one of the classes below; a code
/// that the table lacks gives this class itself.
class UserServiceApiError : public Http::ApiRefusalError {
  using ApiRefusalError::ApiRefusalError;
};

/// Base of the refusals that keep a player out. The token names the player to the support.
class SupportTokenError : public UserServiceApiError {
 public:
  SupportTokenError(std::string methodName, const UserServiceErrorResponse& error, const Http::HttpResponse& response)
      : UserServiceApiError(std::move(methodName), error, response), SupportToken(error.SupportToken) {}

  const std::string SupportToken;
};

#define USER_SERVICE_ERROR(Name, Base) \
  struct Name : Base {                 \
    using Base::Base;                  \
  }

USER_SERVICE_ERROR(ConsentDeclinedError, SupportTokenError);
USER_SERVICE_ERROR(UserIsBannedError, SupportTokenError);
USER_SERVICE_ERROR(UserIsSelfExcludedError, SupportTokenError);

// Tokens
USER_SERVICE_ERROR(TokenError, UserServiceApiError);
USER_SERVICE_ERROR(InstallationTokenGeneratingError, TokenError);
USER_SERVICE_ERROR(InvalidTokenError, TokenError);
USER_SERVICE_ERROR(LoginTokenGeneratingError, TokenError);
USER_SERVICE_ERROR(TokenDoesNotContainRequiredClaimsError, TokenError);
USER_SERVICE_ERROR(TokenExpiredError, TokenError);
USER_SERVICE_ERROR(TokenMalformedError, TokenError);
USER_SERVICE_ERROR(TokenUntrustedClientError, TokenError);
USER_SERVICE_ERROR(LoginTokenExpiredError, TokenExpiredError);

// Any service
USER_SERVICE_ERROR(InternalError, UserServiceApiError);
USER_SERVICE_ERROR(InvalidClientInputError, UserServiceApiError);
USER_SERVICE_ERROR(InvalidRequestParametersError, UserServiceApiError);
USER_SERVICE_ERROR(UnhandledError, UserServiceApiError);
USER_SERVICE_ERROR(UnknownApplicationError, UserServiceApiError);
USER_SERVICE_ERROR(UserBlockedError, UserServiceApiError);
USER_SERVICE_ERROR(UserDoesNotExistError, UserServiceApiError);
USER_SERVICE_ERROR(UserStatusInactiveError, UserServiceApiError);

// Login
USER_SERVICE_ERROR(DataCenterMismatchError, UserServiceApiError);
USER_SERVICE_ERROR(InvalidLanguageFormatError, UserServiceApiError);
USER_SERVICE_ERROR(InvalidTimeZoneFormatError, UserServiceApiError);
USER_SERVICE_ERROR(LastLoginDataNotFoundError, UserServiceApiError);
USER_SERVICE_ERROR(RestrictedLoginError, UserServiceApiError);
USER_SERVICE_ERROR(UnknownClientTypeError, UserServiceApiError);
USER_SERVICE_ERROR(UnknownContainerTypeNameError, UserServiceApiError);
USER_SERVICE_ERROR(UnknownMarketTypeNameError, UserServiceApiError);
USER_SERVICE_ERROR(UnknownPlatformTypeNameError, UserServiceApiError);
USER_SERVICE_ERROR(UnsupportedClientVersionError, UserServiceApiError);
USER_SERVICE_ERROR(UserIsDeletedError, UserServiceApiError);

// Consent
USER_SERVICE_ERROR(AgeOutOfRangeError, UserServiceApiError);
USER_SERVICE_ERROR(ConsentAlreadyExistsError, UserServiceApiError);
USER_SERVICE_ERROR(ConsentApplicationNotFoundError, UserServiceApiError);
USER_SERVICE_ERROR(ConsentRequiredError, UserServiceApiError);
USER_SERVICE_ERROR(CountryCodeError, UserServiceApiError);
USER_SERVICE_ERROR(InvalidParameterValueError, UserServiceApiError);
USER_SERVICE_ERROR(MissingRequiredParameterError, UserServiceApiError);
USER_SERVICE_ERROR(NotConfiguredParametersError, UserServiceApiError);

// Joining accounts
USER_SERVICE_ERROR(ConnectToItselfError, UserServiceApiError);
USER_SERVICE_ERROR(CredentialAlreadyLinkedError, UserServiceApiError);
USER_SERVICE_ERROR(LinkingDeletedCredentialError, UserServiceApiError);
USER_SERVICE_ERROR(MergeDeletedCredentialError, UserServiceApiError);
USER_SERVICE_ERROR(MergeLimitReachedError, UserServiceApiError);
USER_SERVICE_ERROR(MergeUserIsDisabledError, UserServiceApiError);
USER_SERVICE_ERROR(MultiMergeError, UserServiceApiError);
USER_SERVICE_ERROR(UserReachedConnectLimitError, UserServiceApiError);

// Devices and installations
USER_SERVICE_ERROR(CouldNotGenerateDeviceIdError, UserServiceApiError);
USER_SERVICE_ERROR(CredentialBelongsDifferentUserError, UserServiceApiError);
USER_SERVICE_ERROR(MissingRequiredClaimsInstallationTokenError, UserServiceApiError);
USER_SERVICE_ERROR(UnknownCredentialDomain, UserServiceApiError);
USER_SERVICE_ERROR(UserCredentialDoesNotExist, UserServiceApiError);

// Facebook
USER_SERVICE_ERROR(ApplicationNotFoundError, UserServiceApiError);
USER_SERVICE_ERROR(ConnectedWithDifferentFacebookAccountError, UserServiceApiError);
USER_SERVICE_ERROR(FacebookApiError, UserServiceApiError);
USER_SERVICE_ERROR(FacebookInvalidAuthenticationError, UserServiceApiError);
USER_SERVICE_ERROR(FailedToParseTokenError, UserServiceApiError);
USER_SERVICE_ERROR(MissingFacebookPermissionError, UserServiceApiError);
USER_SERVICE_ERROR(RetryableFacebookError, UserServiceApiError);
USER_SERVICE_ERROR(UserDataInconsistencyError, UserServiceApiError);

// Google, Apple and external accounts
USER_SERVICE_ERROR(ConnectedWithDifferentGoogleAccountError, UserServiceApiError);
USER_SERVICE_ERROR(GenericClientBadRequestError, UserServiceApiError);
USER_SERVICE_ERROR(MergeServiceError, UserServiceApiError);
USER_SERVICE_ERROR(RegistrationServiceError, UserServiceApiError);
USER_SERVICE_ERROR(UserSessionDoesNotExist, UserServiceApiError);

#undef USER_SERVICE_ERROR

}  // namespace UserService
