/*
 * Defines failures that the client of the user service throws, in two families. The client's own
 * derive from Error; the service's refusals derive from UserServiceApiException and are chosen by
 * the code of the answer's error record. An answer without such a record gives
 * UserServiceApiResponseException, which stands outside the refusals. The comments over the groups
 * below are headings only: a handler can catch a group just where its classes have a base of their
 * own, such as TokenException.
 */
#pragma once
#include "base/Errors.h"
#include "net/http/ApiRefusal.h"
#include "net/user/Authenticators.h"

namespace UserService {

// ---- the client's own

/// The stored session is of no use: only a full login helps.
class LoginFailedException : public Error {
  using Error::Error;
};

/// The client has nothing for this kind of credential, or on this platform.
class NotSupportedException : public Error {
  using Error::Error;
};

// Carries the support token itself, so a handler need not unwrap the inner error to get it.
class UserIsTooYoungException : public Error {
 public:
  UserIsTooYoungException(std::string supportToken, std::exception_ptr inner)
      : Error("User is too young.", std::move(inner)), SupportToken(std::move(supportToken)) {}
  const std::string SupportToken;
};

/// Base of the failures of joining an account. The service's refusal is the inner error.
class AccountConnectException : public Error {
 public:
  const Ref<IAuthenticator> TargetUserAuthenticator;

 protected:
  // Protected, so only derived failures can be made. The target is dereferenced for the message
  // and must not be null. The text reads, for instance, "Failed to evaluate connect. Target user "
  // and then the target's own text.
  AccountConnectException(const std::string& what, const Ref<IAuthenticator>& target, std::exception_ptr inner)
      : Error(what + " Target user " + target->ToString(), std::move(inner)), TargetUserAuthenticator(target) {}
};
// Thrown for a refused connect and also for a refused forced link, so the type alone doesn't tell
// which of the two was tried. The target is the account in the one and the guest in the other.
struct AccountConnectUnavailableException : AccountConnectException {
  AccountConnectUnavailableException(const Ref<IAuthenticator>& target, std::exception_ptr inner)
      : AccountConnectException("Connect unavailable for specified accounts pair.", target, std::move(inner)) {}
};
// Thrown when only the evaluation was refused; the login context stays as it was.
struct AccountEvaluateConnectFailedException : AccountConnectException {
  AccountEvaluateConnectFailedException(const Ref<IAuthenticator>& target, std::exception_ptr inner)
      : AccountConnectException("Failed to evaluate connect.", target, std::move(inner)) {}
};

// ---- the service's refusals

/// An unsuccessful answer without a readable error record.
struct UserServiceApiResponseException : Http::ApiResponseException {
  // Takes the response by value and moves it into the base, where ResponseContent reads it.
  // RethrowOfConnect does not wrap this type, so the callers of a connect see it as it is.
  explicit UserServiceApiResponseException(Http::HttpResponse response) : ApiResponseException(std::move(response)) {}
  const std::string& ResponseContent() const { return Response.Content; }
};

// ValidateResponse fills it from an unsuccessful answer; the base holds the Code by which the
// exception is chosen.
struct UserServiceErrorResponse : Http::ApiErrorRecord {
  std::string SupportToken;
  static void Describe(Fields<UserServiceErrorResponse>& f);
};

/// A refusal with an error record. Each service has its own table from the code to one of the classes below; a code
/// that the table lacks gives this class itself.
class UserServiceApiException : public Http::ApiRefusalException {
  using ApiRefusalException::ApiRefusalException;
};

/// Base of the refusals that keep a player out. The token names the player to the support.
class SupportTokenException : public UserServiceApiException {
 public:
  // The error is passed on as a const reference, so the token can still be copied from it
  // afterwards; only methodName is moved.
  SupportTokenException(std::string methodName, const UserServiceErrorResponse& error,
                        const Http::HttpResponse& response)
      : UserServiceApiException(std::move(methodName), error, response), SupportToken(error.SupportToken) {}

  const std::string SupportToken;
};

// Makes a class that takes over its base's constructors. Each then accepts the method name, the
// error and the response, which is what Maps calls. A new refusal needs a line here and a line in
// the table of each service that can send it.
#define USER_SERVICE_ERROR(Name, Base) \
  struct Name : Base {                 \
    using Base::Base;                  \
  }

// Under SupportTokenException, as are the next two, so one handler can catch all three and read
// SupportToken.
USER_SERVICE_ERROR(ConsentDeclinedException, SupportTokenException);
USER_SERVICE_ERROR(UserIsBannedException, SupportTokenException);
USER_SERVICE_ERROR(UserIsSelfExcludedException, SupportTokenException);

// Tokens
USER_SERVICE_ERROR(TokenException, UserServiceApiException);
USER_SERVICE_ERROR(InstallationTokenGeneratingException, TokenException);
USER_SERVICE_ERROR(InvalidTokenException, TokenException);
USER_SERVICE_ERROR(LoginTokenGeneratingException, TokenException);
USER_SERVICE_ERROR(TokenDoesNotContainRequiredClaimsException, TokenException);
USER_SERVICE_ERROR(TokenExpiredException, TokenException);
USER_SERVICE_ERROR(TokenMalformedException, TokenException);
USER_SERVICE_ERROR(TokenUntrustedClientException, TokenException);
// Also a TokenExpiredException, so a handler for this one must stand before a handler for its
// base.
USER_SERVICE_ERROR(LoginTokenExpiredException, TokenExpiredException);

// Any service
USER_SERVICE_ERROR(InternalErrorException, UserServiceApiException);
USER_SERVICE_ERROR(InvalidClientInputException, UserServiceApiException);
USER_SERVICE_ERROR(InvalidRequestParametersException, UserServiceApiException);
USER_SERVICE_ERROR(UnhandledException, UserServiceApiException);
USER_SERVICE_ERROR(UnknownApplicationException, UserServiceApiException);
// Unlike UserIsBannedException, this one has no SupportToken.
USER_SERVICE_ERROR(UserBlockedException, UserServiceApiException);
USER_SERVICE_ERROR(UserDoesNotExistException, UserServiceApiException);
USER_SERVICE_ERROR(UserStatusInactiveException, UserServiceApiException);

// Login
USER_SERVICE_ERROR(DataCenterMismatchException, UserServiceApiException);
USER_SERVICE_ERROR(InvalidLanguageFormatException, UserServiceApiException);
USER_SERVICE_ERROR(InvalidTimeZoneFormatException, UserServiceApiException);
USER_SERVICE_ERROR(LastLoginDataNotFoundException, UserServiceApiException);
USER_SERVICE_ERROR(RestrictedLoginException, UserServiceApiException);
USER_SERVICE_ERROR(UnknownClientTypeException, UserServiceApiException);
USER_SERVICE_ERROR(UnknownContainerTypeNameException, UserServiceApiException);
USER_SERVICE_ERROR(UnknownMarketTypeNameException, UserServiceApiException);
USER_SERVICE_ERROR(UnknownPlatformTypeNameException, UserServiceApiException);
USER_SERVICE_ERROR(UnsupportedClientVersionException, UserServiceApiException);
USER_SERVICE_ERROR(UserIsDeletedException, UserServiceApiException);

// Consent
USER_SERVICE_ERROR(AgeOutOfRangeException, UserServiceApiException);
USER_SERVICE_ERROR(ConsentAlreadyExistsException, UserServiceApiException);
USER_SERVICE_ERROR(ConsentApplicationNotFoundException, UserServiceApiException);
USER_SERVICE_ERROR(ConsentRequiredException, UserServiceApiException);
USER_SERVICE_ERROR(CountryCodeException, UserServiceApiException);
USER_SERVICE_ERROR(InvalidParameterValueException, UserServiceApiException);
USER_SERVICE_ERROR(MissingRequiredParameterException, UserServiceApiException);
USER_SERVICE_ERROR(NotConfiguredParametersException, UserServiceApiException);

// Joining accounts
USER_SERVICE_ERROR(ConnectToItselfException, UserServiceApiException);
// Within the facade's ConnectAsync, a refusal such as this arrives as the inner error of
// AccountConnectUnavailableException.
USER_SERVICE_ERROR(CredentialAlreadyLinkedException, UserServiceApiException);
USER_SERVICE_ERROR(LinkingDeletedCredentialException, UserServiceApiException);
USER_SERVICE_ERROR(MergeDeletedCredentialException, UserServiceApiException);
USER_SERVICE_ERROR(MergeLimitReachedException, UserServiceApiException);
USER_SERVICE_ERROR(MergeUserIsDisabledException, UserServiceApiException);
USER_SERVICE_ERROR(MultiMergeException, UserServiceApiException);
USER_SERVICE_ERROR(UserReachedConnectLimitException, UserServiceApiException);

// Devices and installations
USER_SERVICE_ERROR(CouldNotGenerateDeviceIdException, UserServiceApiException);
USER_SERVICE_ERROR(CredentialBelongsDifferentUserException, UserServiceApiException);
// Despite its name no TokenException: a handler for that base does not see it.
USER_SERVICE_ERROR(MissingRequiredClaimsInstallationTokenException, UserServiceApiException);
USER_SERVICE_ERROR(UnknownCredentialDomain, UserServiceApiException);
USER_SERVICE_ERROR(UserCredentialDoesNotExist, UserServiceApiException);

// Facebook
USER_SERVICE_ERROR(ApplicationNotFoundException, UserServiceApiException);
USER_SERVICE_ERROR(ConnectedWithDifferentFacebookAccountException, UserServiceApiException);
// AccountStrategy::FacebookRetries accepts this one and RetryableFacebookErrorException for a
// second attempt, but none of the others in the group.
USER_SERVICE_ERROR(FacebookApiErrorException, UserServiceApiException);
USER_SERVICE_ERROR(FacebookInvalidAuthenticationException, UserServiceApiException);
USER_SERVICE_ERROR(FailedToParseTokenException, UserServiceApiException);
USER_SERVICE_ERROR(MissingFacebookPermissionException, UserServiceApiException);
USER_SERVICE_ERROR(RetryableFacebookErrorException, UserServiceApiException);
USER_SERVICE_ERROR(UserDataInconsistencyException, UserServiceApiException);

// Google, Apple and external accounts
USER_SERVICE_ERROR(ConnectedWithDifferentGoogleAccountException, UserServiceApiException);
USER_SERVICE_ERROR(GenericClientBadRequestException, UserServiceApiException);
USER_SERVICE_ERROR(MergeServiceException, UserServiceApiException);
USER_SERVICE_ERROR(RegistrationServiceException, UserServiceApiException);
USER_SERVICE_ERROR(UserSessionDoesNotExist, UserServiceApiException);

#undef USER_SERVICE_ERROR

}  // namespace UserService
