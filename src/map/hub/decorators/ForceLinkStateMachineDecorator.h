/*
 * A map decorator that stands between the sync and the player's account. It starts the linking
 * controller on a completed hint and the logout together with the failed login state on an error.
 * Both controllers run as its children, and the states it adds go onto the map's stack.
 */
#pragma once
#include "base/Container.h"
#include "common/player/migration/PlayerDataMigrator.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/RuntimeData.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "session/account/api/Account.h"
#include "session/sync/api/Sync.h"

namespace Common {

/// Has the account linked when the sync asks for it, and logs a social account out whose sync failed.
class ForceLinkStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  struct Needs {
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRepository<RuntimeData>> Session;
    Factory<ForceLinkController> ForceLink;
    Factory<LoginFailedState> LoginFailed;
    Ref<ISyncServiceNotifier> Sync;
    // Holds the errors until OnAfterStop has read and reset them.
    Ref<ISyncServiceFailNotifier> SyncErrors;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<IPlayerDataMigratorNotifier> Migrator;
    Many<ISocialAccount> Accounts;
    Factory<LogoutController> Logout;
  };
  explicit ForceLinkStateMachineDecorator(Needs needs) : _use(std::move(needs)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void OnLoadPlayerDataFailed();
  void OnProcessingHintCompleted();
  void OnStartSessionFailed();
  bool IsAllowedCredentialForForceLink() const;
  // Makes a new entry for each failure, left out of the history.
  StackEntry LoginFailedEntry() const;
  // The callers don't wait for it; it runs under the decorator's own token.
  Task<> LogOut();

  Needs _use;
};

}  // namespace Common
