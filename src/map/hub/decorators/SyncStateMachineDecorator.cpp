/*
 * Asks the sync service what is needed and puts it on the hub's stack: a reload with the server's
 * progress, or the state in which the player chooses. Events act only while a single state is on
 * the stack and no switch is pending. What they pass over is caught up with after a state has
 * stopped, when the service is asked again.
 */
#include "map/hub/decorators/SyncStateMachineDecorator.h"

#include "presentation/localization/Terms.h"
#include "session/account/api/Account.h"

namespace Common {

Task<> SyncStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  co_await BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  namespace Terms = Localization::CommonTerms;
  // Has to be built before the first try below, which may reload at once.
  _reloadState = _use.Popups->SyncStarted({SharedTask(GetTranslation(Terms::Common_LoadingProgressPopup_Title)),
                                           SharedTask(GetTranslation(Terms::Common_LoadingProgressPopup_Description))},
                                          StateMachineTools::GoTo(_use.Reload).WithoutPayload());
  TryShowSyncPopups();
  Subscriptions().Attach(_use.Service->OnChangeReloadMainGameSession.Subscribe(
      this, &SyncStateMachineDecorator::OnChangeReloadMainGameSession));
  Subscriptions().Attach(
      _use.Service->OnChangeNeedShowSyncPopup.Subscribe(this, &SyncStateMachineDecorator::OnChangeNeedShowSyncPopup));
}

Task<> SyncStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  TryShowSyncPopups();
  return {};
}

void SyncStateMachineDecorator::TryShowSyncPopups() {
  // A reload goes before the choice: while one is needed, SyncState isn't added, even if the
  // reload is already on the stack.
  if (_use.Service->NeedReloadMainGameSession()) {
    if (!_stackController->Contains(_reloadState)) Reload();
    return;
  }
  // The service may still want the popup while SyncState is on the stack. Without the second check
  // each state that stops would add another.
  if (!_use.Service->NeedShowSyncPopup() || _stackController->ContainsByType(ClassId::Of<SyncState>())) return;
  auto sync = StateMachineTools::GoTo(_use.Sync).WithoutPayload();
  if (_stackController->ContainsKindOf<IAccountChangingState>()) {
    _stackController->AddStateAsNext(std::move(sync));  // the account comes first
  } else {
    _stackController->AddState({std::move(sync)});
  }
}

void SyncStateMachineDecorator::OnChangeReloadMainGameSession() {
  if (_stackController->StackSize() == 1 && !_stackController->HasPendingSwitch()) Reload();
}

void SyncStateMachineDecorator::OnChangeNeedShowSyncPopup() {
  if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
  _stackController->ShowNow(StateMachineTools::GoTo(_use.Sync).WithoutPayload());
}

void SyncStateMachineDecorator::Reload() {
  _use.Service->ApplyServerPlayerData();
  if (!_use.Service->NeedReloadMainGameSession()) return;  // something was gained meanwhile: the server is asked again
  _stackController->ShowNow(_reloadState);
  // Not reached when the reload was given up above, so the service isn't told of a reload that
  // never came.
  _use.Service->NotifyAccomplishSessionReloading();
}

}  // namespace Common
