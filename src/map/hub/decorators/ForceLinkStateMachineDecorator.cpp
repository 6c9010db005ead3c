/*
 * Answers the sync's notices while the map is open. A completed hint starts the linking of the
 * account; a failed load or session start logs a social account out and shows the failed login.
 * OnAfterStop catches up on errors that were recorded during a login flow, then clears them.
 */
#include "map/hub/decorators/ForceLinkStateMachineDecorator.h"

namespace Common {

Task<> ForceLinkStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  using This = ForceLinkStateMachineDecorator;
  auto& sync = *_use.Sync;
  Subscriptions().Attach(sync.LoadPlayerDataFailed.Subscribe(this, &This::OnLoadPlayerDataFailed));
  Subscriptions().Attach(
      sync.ProcessingHintCompleted.Subscribe(this, [this](SyncHint, bool) { OnProcessingHintCompleted(); }));
  Subscriptions().Attach(sync.StartSessionFailed.Subscribe(this, &This::OnStartSessionFailed));
  return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
}

bool ForceLinkStateMachineDecorator::IsAllowedCredentialForForceLink() const {
  // Each path to LogOut passes this check, so a device with another credential type isn't logged
  // out here.
  auto& credential = _use.Device->Get()->CredentialType;
  return credential == "appleId" || credential == "facebookId";
}

StackEntry ForceLinkStateMachineDecorator::LoginFailedEntry() const {
  return StateMachineTools::GoTo(_use.LoginFailed).IgnoreInHistory().WithoutPayload();
}

void ForceLinkStateMachineDecorator::OnProcessingHintCompleted() {
  // A hint that is turned away here isn't kept for later.
  if (_use.SyncErrors->AnyErrorsOccurs() || _use.Migrator->WasApplicationUpdated()) return;
  Children().Run(_use.ForceLink).Forget();
}

void ForceLinkStateMachineDecorator::OnLoadPlayerDataFailed() {
  if (_stackController->ContainsKindOf<ILoginFailedPopupState>() || !IsAllowedCredentialForForceLink()) return;
  // Begun before the state is added, because LogOut sets the mark that state looks for. It isn't
  // awaited, so the popup doesn't wait for the logout.
  LogOut().Forget();
  _stackController->AddState({LoginFailedEntry()});
}

void ForceLinkStateMachineDecorator::OnStartSessionFailed() {
  // Needs the hub alone on the stack, as ShowNow would otherwise cut into another state.
  if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
  if (!IsAllowedCredentialForForceLink() || !_use.Online->IsOnline()) return;
  LogOut().Forget();
  _stackController->ShowNow(LoginFailedEntry());
}

Task<> ForceLinkStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  if (IsAllowedCredentialForForceLink() && _use.SyncErrors->AnyErrorsOccurs() && _use.Online->IsOnline() &&
      _use.Session->Get()->IsUnderLoginFlow && !_stackController->ContainsKindOf<ILoginFailedPopupState>()) {
    LogOut().Forget();
    _stackController->AddState({LoginFailedEntry()});
  }
  // Cleared whether or not a popup came of them, so old errors don't count at the next stop.
  _use.SyncErrors->ResetErrors();
  return {};
}

Task<> ForceLinkStateMachineDecorator::LogOut() {
  // First: the state that shows the failure looks for this mark.
  Update(*_use.Device, [](UnsyncedData& device) { device.IsLoginFailed = true; });
  co_await Children().Run(_use.Logout, {}, {.Token = GetCancellationToken()});
  // Signs out of each bound account, not just the one that CredentialType names.
  for (auto& account : _use.Accounts) account->SignOut();
}

}  // namespace Common
