#include "events/dice/states/RootDiceQuestState.h"

namespace Features::DiceQuest {

Task<> RootDiceQuestState::OnInitialize(CancellationToken token) {
  try {
    co_await Start(GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    _machine = nullptr;
    Logger().Error("The dice quest could not be opened", std::current_exception());
  }
}

Task<> RootDiceQuestState::Start(CancellationToken token) {
  Resources().Attach(_use.Tutorials->SetupBoardTutorialState());
  OfferTaskRewards();
  co_await CollectMissedTileRewards(token);
  co_await Children().InitAndRun(_use.Screen, {}, token);
  token.ThrowIfCancelled();
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({GoTo(_use.Core).WithoutPayload()}, token);
}

Task<> RootDiceQuestState::CollectMissedTileRewards(CancellationToken token) {
  auto missed = _use.Data->CollectableRewards(DiceQuestRewardType::TILE_REWARD);
  if (missed.empty() || !_use.Prizes->CanCollect()) co_return;
  co_await _use.Prizes->Collect(missed, Common::SkuChangeSource::DiceQuestTile, token);
}

Task<StackInstruction> RootDiceQuestState::RunningForResult(CancellationToken token) {
  RunMachine(GetCancellationToken(token)).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> RootDiceQuestState::RunMachine(CancellationToken token) {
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
  using Payload = Common::RootMapStatePayload;
  auto toMap = std::make_shared<Payload>(Payload::Entering(Common::GoToMapFlowType::GoToMap));
  Complete(next && !next->IsExitControllerInfo() ? next : GoTo(_use.Map).WithPayload(toMap));
}

bool RootDiceQuestState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<ExitFromDiceQuestRequestedEvent>()) return RootDiceQuestStateBase::HandleEvent(event);
  if (!_machine || _isLeaving) return true;
  _isLeaving = true;
  OfferTaskRewards();
  RequestMessages();
  _machine->ShowNow(StateMachineTools::Exit());
  return true;
}

void RootDiceQuestState::OfferTaskRewards() {
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.SkipCheckCompletionReward = false; });
}

void RootDiceQuestState::RequestMessages() {
  auto trigger = _use.InApps->GetInAppsTriggerData();
  if (!trigger) return;
  Children().RunToDispose(_use.Messages, _use.Triggers->GetConditionalTrigger(*trigger)).Forget();
}

Task<> RootDiceQuestState::OnStop(bool isForced) {
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::DiceQuest
