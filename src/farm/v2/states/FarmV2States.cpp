/*
 * Runs a visit to the second farm: the root state loads data, then the scene, and hands over to
 * the core state, which stays until the player leaves. A reload event replaces the whole visit
 * with a new one.
 */
#include "farm/v2/states/FarmV2States.h"

#include "base/WhenAll.h"

namespace Features::FarmV2 {

Task<> FarmV2CoreState::OnInitialize(CancellationToken) {
  Listen(_canvas->CrossButtonClick, &FarmV2CoreState::LeaveForMap);
  // Paired with the Hold in OnStop.
  _camera->Release();
  return {};
}

void FarmV2CoreState::LeaveForMap() {
  Complete(StateMachineTools::Exit(_map).WithPayload(EnteringMap(Common::GoToMapFlowType::GoToMap)));
}

Task<> FarmV2CoreState::OnStop(bool) {
  _camera->Hold();
  return {};
}

Task<> RootFarmV2StateImplementation::OnInitialize(FarmV2RequestStateEvent, CancellationToken token) {
  return Open(Start(GetCancellationToken(token)));
}

Task<std::vector<StackEntry>> RootFarmV2StateImplementation::Start(CancellationToken token) {
  // Awaited alone, so the world and the interface start after the data update has been
  // initialized.
  co_await Children().InitAndRun(_use.UpdateData, {}, token);
  token.ThrowIfCancelled();
  using Started = Task<Ref<ControllerBase>>;
  co_await WhenAll(TaskList(Started(Children().InitAndRun(_use.World, {}, token)),
                            Started(Children().InitAndRun(_use.Interface, {}, token)),
                            Started(Children().InitAndRun(_use.MultiTouch, {}, token))));
  token.ThrowIfCancelled();
  // Not awaited: slow badges don't delay the entry into the core state.
  Children().InitAndRun(_use.Badges, {}, token).Forget();
  co_return {GoTo(_use.Core).WithoutPayload()};
}

bool RootFarmV2StateImplementation::HandleEvent(const ControllerEvent& event) {
  if (!event.As<FarmV2ReloadStateEvent>()) return SideScreenState::HandleEvent(event);
  LeaveFor(StateMachineTools::Exit(_use.Again).WithPayload(FarmV2RequestStateEvent()));
  // Handled here, so the event doesn't bubble on to the ancestors.
  return true;
}

}  // namespace Features::FarmV2
