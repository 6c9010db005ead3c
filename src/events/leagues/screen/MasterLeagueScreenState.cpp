#include "events/leagues/screen/MasterLeagueScreenState.h"

#include "presentation/flows/CommonRequests.h"

namespace Features::MasterLeagues {

Task<> MasterLeagueScreenState::OnInitialize(Common::RequestMasterLeaguesStateEvent request, CancellationToken token) {
  ReportLevel(request.FinishedStars);
  try {
    co_await Start(GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {  // the player is told when the loader has gone
    _failure = std::current_exception();
  }
}

void MasterLeagueScreenState::ReportLevel(int finishedStars) const {
  constexpr int kMostStars = 3;
  if (finishedStars == 0) _use.Levels->ReportLeagueLevelLose();
  if (finishedStars >= 1 && finishedStars <= kMostStars) _use.Levels->ReportLeagueLevelWon(finishedStars);
}

Task<> MasterLeagueScreenState::Start(CancellationToken token) {
  _use.Leagues->SetIsJoinRequired(true);
  co_await Children().InitAndRun(_use.Updates, MasterLeaguesContext::Popup, token);
  _use.Cameras->SwitchCameraTo({Common::CameraId::MasterLeagueUI});
  co_await Children().Run(_use.CanvasMaker, {}, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().InitAndRun(_use.LevelPreload, {}, token);
  co_await Children().Run(_use.Prewarm, {}, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().Run(_use.CreditsMeter, {}, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().Run(_use.Configs, {}, {.Token = token});
  token.ThrowIfCancelled();
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({GoTo(_use.Popup).WithoutPayload()}, token);
}

Task<StackInstruction> MasterLeagueScreenState::RunningForResult(CancellationToken token) {
  RunMachine(GetCancellationToken(token)).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> MasterLeagueScreenState::RunMachine(CancellationToken token) {
  try {
    if (!_failure) co_await _machine->Execute(token);
  } catch (...) {
    _failure = std::current_exception();
  }
  if (token.IsCancelled() || Answer.IsDone()) co_return;
  StackEntry next = !_failure && _machine->Result().Value ? _machine->Result().Value->Entry : nullptr;
  if (next && !next->IsGoBack) {
    if (!next->IsExitControllerInfo()) Complete(next);  // after a plain exit the game restarts or quits
    co_return;
  }
  Logger().Error("The leagues' screen has failed", _failure);
  co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = token});
  LeaveForMap(Common::GoToMapFlowType::GoToMap);
}

void MasterLeagueScreenState::LeaveForMap(Common::GoToMapFlowType flow) {
  using Payload = Common::RootMapStatePayload;
  Complete(StateMachineTools::GoTo(_use.Map).WithPayload(std::make_shared<Payload>(Payload::Entering(flow))));
}

// The record of another account is taken over on the map.
bool MasterLeagueScreenState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<Common::MainGameSessionRestartEvent>()) return RootMasterLeagueState::HandleEvent(event);
  LeaveForMap(Common::GoToMapFlowType::SignIn);
  return true;
}

Task<> MasterLeagueScreenState::OnStop(bool isForced) {
  _use.Leagues->SetIsJoinRequired(false);
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::MasterLeagues
