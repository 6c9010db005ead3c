#pragma once
#include "base/Container.h"
#include "framework/states/StateMachineDecorator.h"
#include "presentation/flows/StockPopups.h"
#include "session/sync/api/Sync.h"

namespace Common {

/// Has the player choose between two states of the game, or begins the game anew with the one from the server.
class SyncStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  SyncStateMachineDecorator(Ref<IStockPopups> popups, Factory<SyncReloadState> reload, Factory<SyncState> sync,
                            Ref<ISyncService> service)
      : _popups(std::move(popups)),
        _syncReloadState(std::move(reload)),
        _syncState(std::move(sync)),
        _syncService(std::move(service)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void TryShowSyncPopups();
  void OnChangeReloadMainGameSession();
  void OnChangeNeedShowSyncPopup();
  void Reload();

  Ref<IStockPopups> _popups;
  Factory<SyncReloadState> _syncReloadState;
  Factory<SyncState> _syncState;
  Ref<ISyncService> _syncService;
  StackEntry _reloadState;  // always the same one: so it is found on the stack
};

}  // namespace Common
