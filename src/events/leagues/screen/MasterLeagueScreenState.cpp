#include "events/leagues/screen/MasterLeagueScreenState.h"

namespace Features::MasterLeagues {

Task<> MasterLeagueScreenState::OnInitialize(Common::RequestMasterLeaguesStateEvent request, CancellationToken token) {
  if (request.FinishedStars == 0) _use.Levels->ReportLeagueLevelLose();  // a win has been counted in the level
  return Open(OpenScreen(GetCancellationToken(token)));
}

Task<std::vector<StackEntry>> MasterLeagueScreenState::OpenScreen(CancellationToken token) {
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
  co_return std::vector{GoTo(_use.Popup).WithoutPayload()};
}

Task<> MasterLeagueScreenState::OnStop(bool isForced) {
  _use.Leagues->SetIsJoinRequired(false);
  return SideScreenState::OnStop(isForced);
}

}  // namespace Features::MasterLeagues
