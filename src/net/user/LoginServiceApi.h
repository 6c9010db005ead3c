#pragma once
#include "net/user/IAuthorizationContextProvider.h"
#include "net/user/IUserServiceFacade.h"
#include "net/user/UserServiceApiBase.h"

namespace UserService {

struct LoginResponse {
  Token SessionToken, RefreshToken;
  OptionalText UserReferenceId;
};

/// Turns the login token of a registration into a session, and renews that. On the web the session is a cookie.
class LoginServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;
  using Parameters = ClientInformationRequestParameters;

  Task<LoginResponse> LoginAsync(std::string loginToken, Parameters client, CancellationToken token);
  Task<> LoginWebAsync(std::string loginToken, Parameters client, CancellationToken token);
  Task<LoginResponse> RefreshAsync(std::string refreshToken, Parameters client, CancellationToken token);
  Task<> RefreshWebAsync(Parameters client, CancellationToken token);

 private:
  /// `credential` is the body's token with its name, where there is one.
  static Call MakeCall(const std::string& operation, std::string path, const Parameters& client,
                       const TextMembers& credential);
  Task<LoginResponse> SendForTokens(Call call, CancellationToken token);
};

struct Consent {
  std::string Name, Status;
  static void Describe(Fields<Consent>& f);
};
struct ConsentResponse {
  std::vector<Consent> Consents;
  /// Gives "required" or "declined" in lower case, or nothing where no age is asked for.
  std::string AgeConsentStatus() const;
  static void Describe(Fields<ConsentResponse>& f);
};

/// The consents that the service may demand before a login token logs in.
class ConsentServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  Task<> SaveUserConsentAnswerAsync(const std::string& loginToken, std::int32_t age, CancellationToken token);
  Task<ConsentResponse> GetConsentInfoAsync(const std::string& loginToken, CancellationToken token);
};

class UserInfoServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  Task<UserResponse> GetUserInfoAsync(CancellationToken token);
};

}  // namespace UserService
