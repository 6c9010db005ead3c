#include "map/hub/decorators/ForceLinkStateMachineDecorator.h"

namespace Common {

Task<> ForceLinkStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  using This = ForceLinkStateMachineDecorator;
  auto& sync = *_syncServiceNotifier;
  Subscriptions().Attach(sync.LoadPlayerDataFailed.Subscribe(this, &This::OnLoadPlayerDataFailed));
  Subscriptions().Attach(
      sync.ProcessingHintCompleted.Subscribe(this, [this](SyncHint, bool) { OnProcessingHintCompleted(); }));
  Subscriptions().Attach(sync.StartSessionFailed.Subscribe(this, &This::OnStartSessionFailed));
  return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
}

bool ForceLinkStateMachineDecorator::IsAllowedCredentialForForceLink() const {
  auto& credential = _unsyncedDataRepository->Get()->CredentialType;
  return credential == "appleId" || credential == "facebookId";
}

StackEntry ForceLinkStateMachineDecorator::LoginFailedEntry() const {
  return StateMachineTools::GoTo(_loginFailedState).IgnoreInHistory().WithoutPayload();
}

void ForceLinkStateMachineDecorator::OnProcessingHintCompleted() {
  if (_syncServiceFailNotifier->AnyErrorsOccurs() || _playerDataMigratorNotifier->WasApplicationUpdated()) return;
  Children().Run(_forceLinkController).Forget();
}

void ForceLinkStateMachineDecorator::OnLoadPlayerDataFailed() {
  if (_stackController->ContainsKindOf<ILoginFailedPopupState>() || !IsAllowedCredentialForForceLink()) return;
  LogOut().Forget();
  _stackController->AddState({LoginFailedEntry()});
}

void ForceLinkStateMachineDecorator::OnStartSessionFailed() {
  if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
  if (!IsAllowedCredentialForForceLink() || !_userOnlineStatusProvider->IsOnline()) return;
  LogOut().Forget();
  _stackController->ShowNow(LoginFailedEntry());
}

Task<> ForceLinkStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  if (IsAllowedCredentialForForceLink() && _syncServiceFailNotifier->AnyErrorsOccurs() &&
      _userOnlineStatusProvider->IsOnline() && _runtimeDataRepository->Get()->IsUnderLoginFlow &&
      !_stackController->ContainsKindOf<ILoginFailedPopupState>()) {
    LogOut().Forget();
    _stackController->AddState({LoginFailedEntry()});
  }
  _syncServiceFailNotifier->ResetErrors();
  return {};
}

Task<> ForceLinkStateMachineDecorator::LogOut() {
  // First: the state that shows the failure looks for this mark.
  Update(*_unsyncedDataRepository, [](UnsyncedData& device) { device.IsLoginFailed = true; });
  co_await Children().Run(_logoutController, {}, {.Token = GetCancellationToken()});
  for (auto& account : _socialAccounts) account->SignOut();
}

}  // namespace Common
