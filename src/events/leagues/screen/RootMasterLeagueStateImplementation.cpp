#include "events/leagues/screen/RootMasterLeagueStateImplementation.h"

namespace Features::MasterLeagues {

Task<> RootMasterLeagueStateImplementation::OnInitialize(Common::RequestMasterLeaguesStateEvent request,
                                                         CancellationToken token) {
  if (request.FinishedStars == 0) _use.Levels->ReportLeagueLevelLose();  // a win has been counted in the level
  return Open(OpenScreen(GetCancellationToken(token)));
}

Task<std::vector<StackEntry>> RootMasterLeagueStateImplementation::OpenScreen(CancellationToken token) {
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

Task<> RootMasterLeagueStateImplementation::OnStop(bool isForced) {
  _use.Leagues->SetIsJoinRequired(false);
  return SideScreenState::OnStop(isForced);
}

}  // namespace Features::MasterLeagues
