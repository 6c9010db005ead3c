#include "farm/season/states/FarmIdleStateImplementation.h"

namespace Features::Farm {

Task<> FarmIdleStateImplementation::OnInitialize(CancellationToken) {
  _use.Camera->Release();
  Listen(_use.Canvas->CrossButtonClick, &FarmIdleStateImplementation::OnCrossButtonClick);
  Listen(_use.Farm->UpdateStatus, &FarmIdleStateImplementation::OnUpdateFarmStatus);
  Listen(_use.Indicator->ButtonClicked, [this] {
    if (_use.NextTask->HasTask()) Complete(_use.NextTask->Build());
  });
  Listen(_use.Replay->RecompletionButtonClick,
         [this] { Complete(GoTo(_use.Recompletion).IgnoreInHistory().WithoutPayload()); });
  Listen(_use.ProgressBar->ProgressBarButtonClick, [this] { Complete(GoTo(_use.Intro).WithoutPayload()); });
  Listen(_use.ProgressBar->InfoButtonClick, [this] { Complete(GoTo(_use.Info).WithPayload(InfoPopupType::Info)); });
  Listen(_use.Canvas->CreditsMeterView->Clicked, [this] {
    Complete(
        GoTo(_use.Store).WithPayload({Common::PurchaseSourceType::MY_FARM_CREDITS_METER, _use.Canvas->OwnerLink()}));
  });
  _parts.Initialize(_use.Canvas->OwnerLink());
  return {};
}

Task<StackInstruction> FarmIdleStateImplementation::RunningForResult(CancellationToken token) {
  auto shown = GetCancellationToken(token);
  _use.ProgressBar->Update(shown).Forget();
  _use.Canvas->Show().Forget();
  _parts.Run();
  _use.NextTask->Show(shown).Forget();
  auto progress = _use.Stored->Get();
  _use.Replay->SetEnabled(progress && IsRecompleteAvailable(*progress));
  _parts.Watch();
  OnUpdateFarmStatus(_use.Farm->FarmStatus());  // the season may have ended behind another state
  return FarmIdleState::RunningForResult(std::move(token));
}

Task<> FarmIdleStateImplementation::OnStop(bool) {
  _use.NextTask->Hide();
  return {};
}

void FarmIdleStateImplementation::OnBackKeyPressed() {
  if (!ErrorPopupControllerWithResult::CloseBelow(*this)) OnCrossButtonClick();
}

void FarmIdleStateImplementation::OnCrossButtonClick() {
  if (Answer.IsDone()) return;
  _use.Analytics->SendExitFromFarmImpressionClick();
  BubbleEvent(Common::CloseFarmStateEvent(Common::FarmExitType::Map));
}

void FarmIdleStateImplementation::OnUpdateFarmStatus(FarmStatus status) {
  if (status == FarmStatus::Disable || status == FarmStatus::Ended) _use.Indicator->Hide();
  if (status == FarmStatus::Ended) Complete(GoTo(_use.SeasonEnd).WithoutPayload());
}

}  // namespace Features::Farm
