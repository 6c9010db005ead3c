#pragma once
#include "common/data/Login.h"
#include "framework/controllers/Controller.h"
#include "net/user/Authenticators.h"

// The game's way to log in. Outcomes are statuses; the client below it, which throws, is net/user/IUserServiceFacade.h.

namespace Common {

namespace CredentialTypes {
inline constexpr const char* Device = "deviceId";
inline constexpr const char* Facebook = "facebookId";
inline constexpr const char* Apple = "appleId";
}  // namespace CredentialTypes

/// Keeps the marks of a ban and of a deleted user in the device's record in step with the answers.
class IUserService {
 public:
  virtual ~IUserService() = default;
  virtual Task<UserServiceResponse> Login(Ref<UserService::IAuthenticator> authenticator, CancellationToken token) = 0;
  virtual Task<UserServiceResponse> Relogin(CancellationToken token) = 0;
};

struct IUserServiceNotifier {
  virtual ~IUserServiceNotifier() = default;
  /// Raised before the marks in the device's record follow the answer.
  Event<const UserServiceResponse&> LoginResponseReceived;
};

/// The name under which the user service knows this client.
struct IClientTypeProvider {
  virtual ~IClientTypeProvider() = default;
  /// The name for the stored credential.
  virtual std::string GetClientType() const = 0;
};
struct IClientModuleTypeProvider {
  virtual ~IClientModuleTypeProvider() = default;
  /// The name for a credential of that type, which is one of CredentialTypes.
  virtual std::string GetClientType(std::string_view credentialType) const = 0;
};

/// A door: logs in as a guest, or with a Facebook or Apple token, and stores who is logged in now.
class LoginController : public ControllerWithResult<Ref<IUserLoginRequest>, UserServiceResponse> {};
/// A door: copies user, session and credential from the service into the device's record. Never fails.
class SaveUserDataController : public Controller<> {};

}  // namespace Common
