#include "farm/glade/states/GladeScreenState.h"

#include "farm/glade/rules/GladePrizes.h"

namespace Features::GoldenGlade {

using Common::RootGladeStatePayload;

std::vector<StackEntry> RootGladeStateMachineStackBuilder::GetChainOfStates(const RootGladeStatePayload& payload) {
  using StateMachineTools::GoTo;
  auto idle = GoTo(_use.Idle).WithoutPayload();
  if (payload.IsFromMap()) return {idle, GoTo(_use.Show).WithoutPayload()};
  if (!payload.IsAfterWin()) return {idle};
  auto& won = payload.OldCropGladeIndex;
  return {idle, GoTo(_use.Pyramid).WithPayload(won), GoTo(_use.Row).WithPayload(won),
          GoTo(_use.Level).WithPayload(won)};
}

Task<> GladeScreenState::OnInitialize(RootGladeStatePayload payload, CancellationToken token) {
  try {
    co_await Start(payload, GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {  // the player is told when the loader has gone
    _failure = std::current_exception();
  }
}

Task<> GladeScreenState::Start(RootGladeStatePayload payload, CancellationToken token) {
  co_await Children().Run(_use.Data, payload, {.Token = token});
  token.ThrowIfCancelled();
  payload = ForShownPage(payload);
  co_await Children().Run(_use.View, payload, {.Token = token});
  token.ThrowIfCancelled();
  Children().Run(_use.Badges, {}, {.Token = token}).Forget();
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize(_use.Chain->GetChainOfStates(payload));
}

/// A win is celebrated on its own pyramid only. A prize that is still due there, because the game was closed or the
/// level left another way, is celebrated as if its row had just been won.
RootGladeStatePayload GladeScreenState::ForShownPage(RootGladeStatePayload payload) const {
  int crop = _use.Progress.ShownCrop();
  if (payload.IsAfterWin() && payload.OldCropGladeIndex.CropIndex == crop) return payload;
  if (auto level = GetLevelOfDuePrize(*_use.Progress.Crops->Get(), crop))
    return RootGladeStatePayload::ExitFromPlayfieldAfterWin(*level);
  return payload.IsAfterWin() ? RootGladeStatePayload::ExitFromPlayfield() : payload;
}

Task<StackInstruction> GladeScreenState::RunningForResult(CancellationToken token) {
  RunMachine(GetCancellationToken(token)).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> GladeScreenState::RunMachine(CancellationToken token) {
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
  Logger().Error("The glade has failed", _failure);
  co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = token});
  LeaveForMap(Common::GoToMapFlowType::GoToMap);
}

void GladeScreenState::LeaveForMap(Common::GoToMapFlowType flow) {
  using Payload = Common::RootMapStatePayload;
  Complete(StateMachineTools::GoTo(_use.Map).WithPayload(std::make_shared<Payload>(Payload::Entering(flow))));
}

// The record of another account is taken over on the map.
bool GladeScreenState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<Common::MainGameSessionRestartEvent>()) return RootGladeState::HandleEvent(event);
  LeaveForMap(Common::GoToMapFlowType::SignIn);
  return true;
}

Task<> GladeScreenState::OnStop(bool isForced) {
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::GoldenGlade
