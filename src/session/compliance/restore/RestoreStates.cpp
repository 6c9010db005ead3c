#include "session/compliance/restore/RestoreStates.h"

#include "base/Utf8.h"
#include "base/WhenAll.h"
#include "common/localization/Localization.h"
#include "framework/states/StackController.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/localization/Terms.h"

namespace Features::Compliance {

Task<StackInstruction> SupportServiceRestoreReloadState::RunningForResult(CancellationToken token) {
  Complete(Exit());
  BubbleEvent(Common::MainGameSessionRestartEvent());
  return State::RunningForResult(std::move(token));
}

Task<> SupportServiceRestorePopupState::OnOpen(CancellationToken token) {
  using namespace Common::Localization::CommonTerms;
  co_await OpenWindow("HelvanPopup", _use.Canvas->OwnerLink(), token);
  bool isAboutProgress = Restore().Data.IsDefaultMessageRequired();
  auto message = Restore().CustomMessage();
  if (IsBlank(message) && isAboutProgress) {
    message = co_await Common::GetTranslation(SupportServiceRestorePopup_DefaultProgressMessage);
  }
  bool isOnlyNews = isAboutProgress && Restore().RewardsToShow.empty();
  auto button = co_await Common::GetTranslation(isOnlyNews ? SupportServiceRestorePopup_OkButtonContent
                                                           : SupportServiceRestorePopup_CollectButtonContent);
  View().RewardsView().SetRewardFormatConverter(_use.Formats);
  View().Setup(std::move(message), button, Restore().RewardsToShow);
}

Task<> SupportServiceRestorePopupState::OnShow(CancellationToken token) {
  co_await View().OpenAndWaitForCollect(token);
  co_await View().TakeRewardsAndClose(token);
  _use.Restores->ApplyRestore(Restore());
  co_await AnimateRewardsParticles();
  Complete(NextState());
}

StackInstruction SupportServiceRestorePopupState::AfterFailure() {
  _use.Restores->ApplyRestore(Restore());
  return NextState();
}

StackInstruction SupportServiceRestorePopupState::NextState() const {
  return Restore().IsReloadRequired() ? Payload().ReloadState : StateMachineTools::GoBack();
}

Task<> SupportServiceRestorePopupState::AnimateRewardsParticles() {
  std::vector<Task<>> flights;
  for (auto kind : kCustomAnimatedParticles) {
    auto* start = View().RewardsView().GetParticlesStartPositionBySkuId(Common::ToSkuId(kind));
    flights.push_back(_use.Particles->AnimateParticles({Restore().RewardsToShow, kind, start}));
  }
  if (Restore().IsAvailableToShow(Common::RewardSkuId::TurboHarvest)) flights.push_back(AnimateTurboHarvestReward());
  return WhenAll(std::move(flights));
}

Task<> SupportServiceRestorePopupState::AnimateTurboHarvestReward() {
  auto makeReady = [timer = _use.HarvestTimer] { timer->SetHarvestReady(); };
  auto button = _use.HarvestArea->Button;
  if (!button) {
    makeReady();
    return {};
  }
  button->TurboHarvestView().PrepareIconForAnimation(View().Owner().WorldPosition());
  return button->TurboHarvestView().AnimateIcon(makeReady, 0);
}

Task<> RestoreStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  co_await BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  Listen(_restores->RestoreReceived, &RestoreStateMachineDecorator::ShowIfHubIsAlone);
  ShowIfHubIsAlone();
}

Task<> RestoreStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  ShowIfHubIsAlone();
  return {};
}

void RestoreStateMachineDecorator::ShowIfHubIsAlone() {
  if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
  if (auto state = ChooseState()) _stackController->ShowNow(std::move(state));
}

StackEntry RestoreStateMachineDecorator::ChooseState() {
  auto reload = StateMachineTools::GoTo(_reload).WithoutPayload();
  while (auto restore = _restores->GetRestoreData()) {
    if (!restore->IsPopupHidden()) return StateMachineTools::GoTo(_popup).WithPayload({restore, reload});
    _restores->ApplyRestore(*restore);
    if (restore->IsReloadRequired()) return reload;
  }
  return nullptr;
}

}  // namespace Features::Compliance
