#pragma once
#include <vector>

#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "base/Task.h"
#include "common/data/Login.h"
#include "net/user/Authenticators.h"

namespace UserService {

struct UserResponse {
  std::string UserId, SessionId;
  std::string CredentialType, CredentialValue;  ///< of the credential that opened the session
  std::vector<std::string> ActiveCredentialTypes;
  static void Describe(Fields<UserResponse>& f);
};

struct ConnectEvaluationResult {
  bool ConnectAvailable = false;
  Common::ConnectType ConnectType = Common::ConnectType::Merge;
};

/// What a connect with an external token did.
struct ConnectResult {
  static constexpr std::string_view kMerged = "MERGED", kLinked = "LINKED", kUnchanged = "UNCHANGED";
  std::string ConnectType;  ///< as the service names it
  static void Describe(Fields<ConnectResult>& f);
};

/// The one entry of the user service's client. Operations fail with the errors of UserServiceErrors.h, and all but the
/// two logins with InvalidOperation while nobody is logged in.
class IUserServiceFacade {
 public:
  virtual ~IUserServiceFacade() = default;

  /// Follows each login and each renewal. The token is empty on the web, where it is a cookie.
  Event<const std::string&> SessionTokenUpdated;

  /// Keeps or renews the credential's session, else registers it. True when that has made a new user.
  virtual Task<bool> LoginAsync(Ref<IAuthenticator> authenticator, CancellationToken token) = 0;
  /// Renews the last session; LoginFailedException where there is none.
  virtual Task<> ReloginAsync(CancellationToken token) = 0;
  virtual Task<UserResponse> GetUserInfoAsync(CancellationToken token) = 0;

  virtual Task<ConnectEvaluationResult> EvaluateConnectAsync(Ref<IAuthenticator> account, CancellationToken token) = 0;
  /// Joins the account to the player, and logs in with it.
  virtual Task<> ConnectAsync(Ref<IAuthenticator> account, CancellationToken token) = 0;
  virtual Task<ConnectResult> ConnectWithExternalTokenAsync(std::string externalToken, CancellationToken token) = 0;
  virtual Task<> ConnectWithExternalIdAsync(std::string externalId, CancellationToken token) = 0;
  /// Moves a guest's credential to the player. The session stays.
  virtual Task<> ForceLinkConnectAsync(Ref<IAuthenticator> guest, CancellationToken token) = 0;
  /// Deletes a guest's credential on the server, then forgets it and its session.
  virtual Task<> DeleteAccountAsync(Ref<IAuthenticator> guest, CancellationToken token) = 0;
};

/// Asked when the service demands the player's age before a login.
class IUserInfoProvider {
 public:
  virtual ~IUserInfoProvider() = default;
  virtual Task<std::int32_t> GetUserAgeAsync(bool isFirstRegistration, CancellationToken token) = 0;
};

}  // namespace UserService
