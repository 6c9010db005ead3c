#pragma once
#include "base/Container.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/IStockPopups.h"
#include "session/sync/api/Sync.h"

namespace Common {

/// Has the player choose between two states of the game, or begins the game anew with the one from the server.
class SyncStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  struct Needs {
    Ref<IStockPopups> Popups;
    Factory<SyncReloadState> Reload;
    Factory<SyncState> Sync;
    Ref<ISyncService> Service;
  };
  explicit SyncStateMachineDecorator(Needs needs) : _use(std::move(needs)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void TryShowSyncPopups();
  void OnChangeReloadMainGameSession();
  void OnChangeNeedShowSyncPopup();
  void Reload();

  Needs _use;
  StackEntry _reloadState;  // always the same one: so it is found on the stack
};

}  // namespace Common
