/*
 * Opens a visit to the board and ends it. On the way in, tile rewards left from earlier are
 * collected before the screen is set up and the core state starts. On the way out, an exit event
 * completes the state once and may start in-app messages.
 */
#include "events/dice/states/RootDiceQuestState.h"

namespace Features::DiceQuest {

Task<std::vector<StackEntry>> RootDiceQuestState::Start(CancellationToken token) {
  Resources().Attach(_use.Tutorials->SetupBoardTutorialState());
  OfferTaskRewards();
  co_await CollectMissedTileRewards(token);
  co_await Children().InitAndRun(_use.Screen, {}, token);
  token.ThrowIfCancelled();
  co_return {GoTo(_use.Core).WithoutPayload()};
}

Task<> RootDiceQuestState::CollectMissedTileRewards(CancellationToken token) {
  auto missed = _use.Data->CollectableRewards(DiceQuestRewardType::TILE_REWARD);
  // The wait is asked for only when something was missed. The outcome of collecting isn't read, so
  // an uncompleted one doesn't keep the board closed.
  if (missed.empty() || !co_await _use.Prizes->WaitToCollect(token)) co_return;
  co_await _use.Prizes->Collect(missed, Common::SkuChangeSource::DiceQuestTile, token);
}

bool RootDiceQuestState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<ExitFromDiceQuestRequestedEvent>()) return SideScreenState::HandleEvent(event);
  // A repeated request counts as handled but does nothing, so the state isn't completed twice.
  if (_isLeaving) return true;
  _isLeaving = true;
  OfferTaskRewards();
  RequestMessages();
  Complete(WayBack());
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

}  // namespace Features::DiceQuest
