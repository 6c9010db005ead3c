#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/player/migration/PlayerDataMigrator.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "net/user/ISecureStorage.h"
#include "net/user/IUserServiceFacade.h"
#include "session/account/api/Account.h"
#include "session/login/api/LoginEvents.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

/// Moves the device's two guest credentials to the social account that is logged in, so that a later guest login
/// reaches the same progress. A link that fails stays due.
class ForceLinkControllerImplementation : public ForceLinkController {
 public:
  struct Needs {
    Ref<UserService::IUserServiceFacade> Users;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IClientModuleTypeProvider> ClientTypes;
    Ref<ISegmentationProvider> Flags;
    Ref<IPlayerDataMigratorNotifier> Migrator;
    Ref<UserService::IInstallationTokenProvider> InstallationToken;
    Ref<IForceLinkEventSender> Events;
  };
  explicit ForceLinkControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  bool IsAllowedForceLink();
  Task<bool> ForceLink(Ref<UserService::IAuthenticator> authenticator, CancellationToken token);
  void SetNeeded(bool isNeeded);

  Needs _use;
};

}  // namespace Common::Account
