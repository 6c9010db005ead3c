#include "farm/v2/states/FarmV2States.h"

#include "base/WhenAll.h"
#include "framework/controllers/RunController.h"

namespace Features::FarmV2 {

static Ref<Common::RootMapStatePayload> FromFarmV2() {
  using Payload = Common::RootMapStatePayload;
  return std::make_shared<Payload>(Payload::Entering(Common::GoToMapFlowType::GoToMap));
}

Task<> FarmV2CoreState::OnInitialize(CancellationToken) {
  Listen(_canvas->CrossButtonClick, &FarmV2CoreState::LeaveForMap);
  _camera->Release();
  return {};
}

void FarmV2CoreState::LeaveForMap() { Complete(StateMachineTools::Exit(_map).WithPayload(FromFarmV2())); }

Task<> FarmV2CoreState::OnStop(bool) {
  _camera->Hold();
  return {};
}

Task<> FarmV2ScreenState::OnInitialize(FarmV2RequestStateEvent, CancellationToken token) {
  try {
    co_await Start(GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    _machine = nullptr;
    Logger().Error("The second farm could not be entered", std::current_exception());
  }
}

Task<> FarmV2ScreenState::Start(CancellationToken token) {
  co_await Children().InitAndRun(_use.UpdateData, {}, token);
  token.ThrowIfCancelled();
  using Started = Task<Ref<ControllerBase>>;
  co_await WhenAll(TaskList(Started(Children().InitAndRun(_use.World, {}, token)),
                            Started(Children().InitAndRun(_use.Interface, {}, token)),
                            Started(Children().InitAndRun(_use.MultiTouch, {}, token))));
  token.ThrowIfCancelled();
  Children().InitAndRun(_use.Badges, {}, token).Forget();
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({GoTo(_use.Core).WithoutPayload()}, token);
}

Task<StackInstruction> FarmV2ScreenState::RunningForResult(CancellationToken token) {
  RunMachine(GetCancellationToken(token)).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> FarmV2ScreenState::RunMachine(CancellationToken token) {
  StackEntry next;
  try {
    if (!_machine) {
      co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = token});
    } else {
      co_await _machine->Execute(token);
      if (auto& result = _machine->Result().Value) next = result->Entry;
    }
  } catch (const std::exception&) {  // the controller has logged it
  }
  if (token.IsCancelled()) co_return;
  Complete(next && !next->IsExitControllerInfo() ? next : GoTo(_use.Map).WithPayload(FromFarmV2()));
}

bool FarmV2ScreenState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<FarmV2ReloadStateEvent>()) return RootFarmV2State::HandleEvent(event);
  if (_machine) _machine->ShowNow(StateMachineTools::Exit(_use.Again).WithPayload(FarmV2RequestStateEvent()));
  return true;
}

Task<> FarmV2ScreenState::OnStop(bool isForced) {
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::FarmV2
