#pragma once
#include "base/Container.h"
#include "common/player/migration/PlayerDataMigrator.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/RuntimeData.h"
#include "framework/states/StateMachineDecorator.h"
#include "session/account/api/Account.h"
#include "session/sync/api/Sync.h"

namespace Common {

/// Has the account linked when the sync asks for it, and logs a social account out whose sync failed.
class ForceLinkStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  ForceLinkStateMachineDecorator(Ref<IRepository<UnsyncedData>> device, Ref<IRepository<RuntimeData>> session,
                                 Factory<ForceLinkController> forceLink, Factory<LoginFailedState> loginFailed,
                                 Ref<ISyncServiceNotifier> sync, Ref<ISyncServiceFailNotifier> syncErrors,
                                 Ref<IUserOnlineStatusProvider> online, Ref<IPlayerDataMigratorNotifier> migrator,
                                 Many<ISocialAccount> accounts, Factory<LogoutController> logout)
      : _unsyncedDataRepository(std::move(device)),
        _runtimeDataRepository(std::move(session)),
        _forceLinkController(std::move(forceLink)),
        _loginFailedState(std::move(loginFailed)),
        _syncServiceNotifier(std::move(sync)),
        _syncServiceFailNotifier(std::move(syncErrors)),
        _userOnlineStatusProvider(std::move(online)),
        _playerDataMigratorNotifier(std::move(migrator)),
        _socialAccounts(std::move(accounts)),
        _logoutController(std::move(logout)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void OnLoadPlayerDataFailed();
  void OnProcessingHintCompleted();
  void OnStartSessionFailed();
  bool IsAllowedCredentialForForceLink() const;
  StackEntry LoginFailedEntry() const;
  Task<> LogOut();

  Ref<IRepository<UnsyncedData>> _unsyncedDataRepository;
  Ref<IRepository<RuntimeData>> _runtimeDataRepository;
  Factory<ForceLinkController> _forceLinkController;
  Factory<LoginFailedState> _loginFailedState;
  Ref<ISyncServiceNotifier> _syncServiceNotifier;
  Ref<ISyncServiceFailNotifier> _syncServiceFailNotifier;
  Ref<IUserOnlineStatusProvider> _userOnlineStatusProvider;
  Ref<IPlayerDataMigratorNotifier> _playerDataMigratorNotifier;
  Many<ISocialAccount> _socialAccounts;
  Factory<LogoutController> _logoutController;
};

}  // namespace Common
