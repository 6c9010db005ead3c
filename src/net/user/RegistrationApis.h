#pragma once
#include "net/user/DeviceIdentity.h"
#include "net/user/IUserServiceFacade.h"
#include "net/user/UserServiceApiBase.h"

// The services that give a login token for a credential, and join it to the player who is logged in. Each has its own
// table of codes: one number means different things in different services.

namespace UserService {

struct RegistrationResponse {
  std::string LoginToken;
  bool FirstRegistration = false;  ///< this call has made the user
  std::string InstallationToken;
  static void Describe(Fields<RegistrationResponse>& f);
};

/// A guest by the identifiers of the device, on the client's platform.
class MobileUserRegistrationServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  Task<RegistrationResponse> RegistrationAsync(const OptionalText& clientType, const AuthenticationContext& device,
                                               const OptionalText& installationToken, CancellationToken token);
  Task<> DeleteCredentialAsync(const OptionalText& clientType, const AuthenticationContext& device,
                               CancellationToken token);
  Task<> ForceLinkAsync(const OptionalText& clientType, const AuthenticationContext& device, CancellationToken token);

 private:
  /// The "{}" of the operation and of the path stand for the platform.
  Call MakeCall(std::string_view operation, std::string_view path, const TextMembers& identity) const;
  TextMembers IdentityOf(const OptionalText& clientType, const AuthenticationContext& device) const;
};

/// A guest by the token of the installation.
class InstallationTokenUserRegistrationServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  Task<RegistrationResponse> RegisterAsync(CancellationToken token);
  Task<RegistrationResponse> RefreshInstallationTokenAsync(const std::string& installationToken,
                                                           CancellationToken token);
  Task<> ForceLinkConnectAsync(const std::string& installationToken, CancellationToken token);
};

/// How one kind of token of an account outside the game goes over the wire. A "{}" in a path stands for the name under
/// which the service knows the application.
struct AccountEndpoints {
  const char *RegisterPath, *ConnectPath, *EvaluatePath;
  const char *RegisterMember, *ConnectMember;          ///< the token's name in the bodies; the second also in the query
  std::string Common::ApplicationName::* Application;  ///< none: the paths have no name
  const char *MethodName, *Event;                      ///< "{}" stands for "Register", "Connect" or "EvaluateConnect"
  bool WrapsNoResponse;
  std::span<const ErrorCode> Codes;

  static const AccountEndpoints FacebookAccessToken, FacebookSignedRequest, FacebookLimitedLogin, Google, Apple,
      OneConnect;
};

/// Facebook, Google, Apple and one-connect, which offer the same three operations.
class AccountRegistrationServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  Task<RegistrationResponse> RegisterAsync(const AccountEndpoints& of, const OptionalText& credential,
                                           CancellationToken token);
  Task<> ConnectAsync(const AccountEndpoints& of, const OptionalText& credential, CancellationToken token);
  Task<ConnectEvaluationResult> EvaluateConnectAsync(const AccountEndpoints& of, const OptionalText& credential,
                                                     CancellationToken token);

 private:
  Call MakeCall(const AccountEndpoints& of, const char* verb, const char* path) const;
};

/// Credentials that were issued outside the user service.
class ExternalUserRegistrationApiService : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  Task<RegistrationResponse> RegisterWithExternalTokenAsync(const OptionalText& externalToken, CancellationToken token);
  Task<ConnectResult> ConnectWithExternalTokenAsync(const OptionalText& externalToken, CancellationToken token);
  Task<> ConnectWithExternalIdAsync(const OptionalText& externalId, CancellationToken token);
};

}  // namespace UserService
