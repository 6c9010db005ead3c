/*
 * Runs a visit of a side screen: OnInitialize opens the screen and hands its states to a machine,
 * and RunningForResult executes that machine and turns its result into the next root state. An
 * error on the way is kept in _failure rather than thrown, so the visit can still end on the map.
 */
#include "map/scene/api/SideScreenState.h"

#include "base/Log.h"
#include "framework/controllers/RunController.h"
#include "presentation/flows/CommonRequests.h"

namespace Common {

Task<> SideScreenState::OnInitialize(CancellationToken token) {
  try {
    auto states = co_await OpenScreen(token);
    _machine = Children().Create(_screen.Machine);
    co_await _machine->Initialize(std::move(states));
  } catch (const OperationCanceled&) {
    // Cancellation is no failure of the screen, so it goes on to the caller.
    throw;
  } catch (...) {
    _failure = std::current_exception();
  }
}

Task<StackInstruction> SideScreenState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  try {
    if (!_failure) co_await _machine->Execute(token);
  } catch (...) {
    _failure = std::current_exception();
  }
  // Looked at first: HandleEvent may have answered and stopped the machine, and an exception from
  // that stop must not count as a failure. Cancellation comes next for the same reason.
  if (Answer.IsDone()) co_return co_await Answer;
  if (token.IsCancelled()) co_return Exit();
  // Without a failure the machine exists, so _failure must be tested before _machine is used.
  StackEntry next = !_failure && _machine->Result().Value ? _machine->Result().Value->Entry : nullptr;
  if (next && !next->IsGoBack) co_return next;
  Logger().Error("The screen has failed", _failure);
  AfterFailure();
  co_return ToMap(GoToMapFlowType::Default);
}

StackEntry SideScreenState::ToMap(GoToMapFlowType flow) {
  return GoTo(_screen.Map).WithPayload(std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(flow)));
}

// The record of another account is taken over on the map.
bool SideScreenState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<MainGameSessionRestartEvent>()) return RootState::HandleEvent(event);
  // The answer is given before the machine is stopped, so RunningForResult finds it when Execute
  // ends.
  Complete(ToMap(GoToMapFlowType::SignIn));
  if (_machine) TryStop(_machine, true).Forget();
  return true;
}

Task<> SideScreenState::OnStop(bool isForced) {
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Common
