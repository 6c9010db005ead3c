#pragma once
#include "base/CompletionSource.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "net/user/IUserServiceFacade.h"
#include "session/compliance/api/AgeGate.h"
#include "session/login/api/UserService.h"

// The age gate without its screens. The user service asks for the age during a login, and judges it.
namespace Features::Compliance {

/// Reads what the player has typed; none unless it is a whole number from 1 to 110.
std::optional<std::int32_t> ParseAge(std::string_view text);

/// Holds the login's question until the player has answered. The age stays on the device until the server's verdict.
class AgeGateUserInfoProvider : public Object, public IAgeGateUserInfoProvider, public UserService::IUserInfoProvider {
 public:
  explicit AgeGateUserInfoProvider(Ref<Common::IRepository<Common::UnsyncedData>> device)
      : _device(std::move(device)) {}

  /// An earlier question ends as cancelled.
  Task<std::int32_t> GetUserAgeAsync(bool isFirstRegistration, CancellationToken token) override;
  bool IsAgeRequired() const override { return _request && !_request->IsDone(); }
  void NotifyAgeInputted(std::int32_t age);

 private:
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  std::optional<CompletionSource<std::int32_t>> _request;
};

/// Keeps the server's verdict in the device's record.
class AgeGateLoginResponseHandler : public Object, public Common::IBootstrapInitialize {
 public:
  AgeGateLoginResponseHandler(Ref<Common::IRepository<Common::UnsyncedData>> device,
                              Ref<Common::IUserServiceNotifier> logins, Ref<Common::IUserSessionNotifier> session)
      : _device(std::move(device)), _logins(std::move(logins)), _session(std::move(session)) {}

  Task<> Initialize() override;
  /// Whether the next answer to a login comes in time and says that the player is too young.
  Task<bool> WaitInputtedAgeServerHandle(int timeoutMilliseconds);

 private:
  void OnLoginResponse(const Common::UserServiceResponse& response);
  void StoreVerdict(bool isTooYoung);

  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Ref<Common::IUserServiceNotifier> _logins;
  Ref<Common::IUserSessionNotifier> _session;
  std::string _refusedUserId;  // a refusal announces its user as a change, which must not undo the verdict
  Subscription _responses, _userChanged;
};

}  // namespace Features::Compliance
