#include "farm/season/states/RootFarmStateImplementation.h"

#include "base/WhenAll.h"

namespace Features::Farm {

Task<> FarmStateMachine::OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) {
  constexpr int kMostFailures = 2;
  if (state->CurrentState() == ControllerState::Faulted && ++_failures > kMostFailures) {
    BubbleEvent(Common::CloseFarmStateEvent(Common::FarmExitType::Map));
  }
  return CoreStateMachine::OnBeforeStop(std::move(state), stacked);
}

Task<> RootFarmStateImplementation::OnInitialize(Common::RequestFarmStateEvent request, CancellationToken token) {
  _request = request;
  return Open(Start(GetCancellationToken(token)));
}

Task<std::vector<StackEntry>> RootFarmStateImplementation::Start(CancellationToken token) {
  Resources().Attach(_use.Costs->GetDisposableFromBindObject(_request.Payload));
  _use.Messages->Reached(Offers::InAppMoment::FarmOpening);
  _use.Analytics->UpdateAppearanceId();
  auto history = _use.Progress->GetSeasonsHistory(token);
  co_await _use.Progress->GetSeasonProgress(token);
  co_await std::move(history);
  auto progress = GetPlayedSeason(*_use.Stored);
  if (!progress || progress->SeasonState != Common::SeasonState::Participated) {
    _use.Farm->TriggerUpdateFarmStatusByUserAction();  // the badge has promised a running season
  }
  if (!progress) co_return {};

  using Started = Task<Ref<ControllerBase>>;
  co_await WhenAll(TaskList(Started(Children().InitAndRun(_use.World, progress, token)),
                            Started(Children().InitAndRun(_use.Interface, progress, token)),
                            Started(Children().InitAndRun(_use.MultiTouch, {}, token))));
  token.ThrowIfCancelled();
  Children().InitAndRun(_use.Music, progress->SeasonId, token).Forget();
  Children().InitAndRun(_use.Badges, {}, token).Forget();
  co_return GetChainOfStates();
}

std::vector<StackEntry> RootFarmStateImplementation::GetChainOfStates() const {
  using StateMachineTools::GoTo;
  std::vector<StackEntry> chain{GoTo(_use.Distribution).WithoutPayload()};
  if (auto placement = MakeFarmState(_use.Others, "DecoPlacementState")) chain.push_back(placement);
  chain.push_back(
      GoTo(_use.InApps).WithPayload(Offers::GenericTriggerInAppsRootPayload{{{Offers::InAppsTrigger::FarmOpening}}}));
  return chain;
}

bool RootFarmStateImplementation::HandleEvent(const ControllerEvent& event) {
  using StateMachineTools::Exit;
  StackEntry exit;
  if (event.As<Common::ReloadFarmStateEvent>()) {
    exit = Exit(_use.Again).WithPayload(_request);
  } else if (auto* close = event.As<Common::CloseFarmStateEvent>()) {
    bool isToHall = close->ExitType == Common::FarmExitType::HallOfFarms && _use.HallOfFarms;
    exit = isToHall ? _use.HallOfFarms->FromFarm(_request)
                    : Exit(_use.Map).WithPayload(EnteringMap(Common::GoToMapFlowType::GoToMap));
  } else {
    return SideScreenState::HandleEvent(event);
  }
  LeaveFor(exit);
  return true;
}

Task<> RootFarmStateImplementation::OnStop(bool isForced) {
  _use.Analytics->UpdateAppearanceId();
  co_await SideScreenState::OnStop(isForced);
}

}  // namespace Features::Farm
