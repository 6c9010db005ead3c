#pragma once
#include "base/Container.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "net/user/IUserServiceFacade.h"
#include "session/login/api/UserService.h"

namespace Common {

/// Reads user and session from each new token into the device's record. Every token is announced as a new session.
class UserSessionNotifier : public Object, public IUserSessionNotifier, public IBootstrapInitialize {
 public:
  /// The services that the login reports to ask for this class themselves, so the login is found at the start.
  UserSessionNotifier(Lazy<UserService::IUserServiceFacade> facade, Lazy<IUserServiceNotifier> logins,
                      Ref<IRepository<UnsyncedData>> device)
      : _facade(std::move(facade)), _logins(std::move(logins)), _device(std::move(device)) {}

  Task<> Initialize() override;

 private:
  void SaveSupportToken(const UserServiceResponse& response);
  void CheckUserId(const std::string& token);

  Lazy<UserService::IUserServiceFacade> _facade;
  Lazy<IUserServiceNotifier> _logins;
  Ref<IRepository<UnsyncedData>> _device;
  Subscription _responses, _tokens;
};

}  // namespace Common
