/*
 * Hands out the prizes of finished tasks and shows the popups around them. The reward state takes
 * the first prize won, celebrates on the board and passes the prize on as payload to the
 * completion or the grand-prize popup. Both collect it through DiceQuestTaskPrizes, which also
 * keeps SkipCheckCompletionReward: while it is up, the board doesn't lead to the reward; a collect
 * that succeeds lowers it. The starter kit, info and last-chance popups have no part in this.
 */
#include "events/dice/states/DiceQuestTaskStates.h"

#include "base/FrameLoop.h"

namespace Features::DiceQuest {

using Common::RewardSkuId;

// Adds up credits only: 500 credits, 20 gems and 300 credits give 800. A null reward fails the
// cast, so its Kind isn't read.
static int CreditsIn(const Common::RewardList& rewards) {
  int credits = 0;
  for (auto& reward : rewards) {
    auto* counted = dynamic_cast<Common::RewardWithAmount*>(reward.get());
    if (counted && reward->Kind == RewardSkuId::Credits) credits += counted->Amount;
  }
  return credits;
}

// Two kinds of nothing come back. No value means that the collect failed and the error event has
// been raised; an empty list means that the prize had been paid before, so there is nothing to
// show but the player can go on.
Task<std::optional<Common::RewardList>> DiceQuestTaskPrizes::Collect(CollectableReward prize, CancellationToken token) {
  if (!co_await _use.Prizes->WaitToCollect(token)) {
    _use.Errors->CannotCall(_use.Prizes->IsOnline());
    UpdateDicePlayer(*_use.Player, [](auto& player) { player.SkipCheckCompletionReward = true; });
    co_return std::nullopt;
  }
  auto collected = co_await _use.Prizes->Collect({prize}, Common::SkuChangeSource::DiceQuestTaskCompleted, token);
  // An earlier payment counts as success. Otherwise a prize whose first answer was lost would fail
  // for good.
  bool hasFailed = collected.Paid.empty() && !collected.HasPaidBefore;
  // Else the board would show it again at once.
  UpdateDicePlayer(*_use.Player, [&](auto& player) { player.SkipCheckCompletionReward = hasFailed; });
  // One prize was asked for, so the first entry is the one.
  if (!hasFailed) co_return collected.Paid.empty() ? Common::RewardList() : Convert(collected.Paid[0]);
  _use.Errors->NetworkError();
  co_return std::nullopt;
}

// The flag goes up first, because the collect isn't awaited and the board could lead to the same
// prize in the meantime. Collect sets it anew when it knows the result. The empty token keeps the
// call independent of the state that started it.
void DiceQuestTaskPrizes::CollectUnseen(const CollectableReward& prize) {
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.SkipCheckCompletionReward = true; });
  Collect(prize, {}).Forget();
}

Task<StackInstruction> DiceQuestTaskRewardState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  auto won = _use.Data->CollectableRewards(DiceQuestRewardType::TASK_REWARD);
  // The prize may have been collected since the board looked.
  if (won.empty()) co_return BackToBoard();
  auto type = GetTaskType(won[0].TaskId, _use.Data->EventConfig().get());
  _use.Sounds->Play(DiceQuestAudio::TaskFinishMusic);
  if (type != DiceQuestTaskType::JackpotTask) {
    _use.Canvas->Canvas().TaskPanel->Glow(true);
    co_await _use.Board->PlayWaveAnimation(type == DiceQuestTaskType::BonusTask, token);
    co_return GoTo(_use.Completion).Forward().WithPayload(won[0]);
  }
  // Used twice, so the grand prize comes after 3 seconds: 1.5 with the blinking, and 1.5 with the
  // rewards hidden.
  constexpr double kMoment = 1.5;
  _use.Board->PlayBlinkingAnimation();
  _use.Canvas->Canvas().JackpotPanel->ShakePanel();
  co_await Delay(kMoment, token);
  _use.Board->HideAllRewards();
  co_await Delay(kMoment, token);
  co_return GoTo(_use.GrandPrize).Forward().WithPayload(won[0]);
}

Task<> DiceQuestTaskCompletionState::OnOpen(CancellationToken token) {
  _use.InApps->ProcessTaskTriggers();
  _use.Sounds->Play(DiceQuestAudio::WinningCelebration);
  co_await OpenWindow("DiceQuestTaskCompletionPopup", _use.Canvas->CanvasTransform(), token);
  _use.Skins->ApplyDynamicView(*View().RootDynamicView, &DiceQuestAssets::TaskCompletionPopupSkin);
  auto type = GetTaskType(Payload().TaskId, _use.Data->EventConfig().get());
  co_await View().ConfigurePopup(type, _use.Prizes->Convert(Payload()));
  OnTap(View().CollectClicked, &DiceQuestTaskCompletionState::OnCollect);
}

Task<> DiceQuestTaskCompletionState::OnCollect() {
  auto token = GetCancellationToken();
  co_await View().TakeRewards(token);
  auto rewards = co_await _use.Prizes->Collect(Payload(), token);
  token.ThrowIfCancelled();
  if (rewards) {
    // An empty list was paid before, so it isn't reported as a completion.
    if (!rewards->empty()) _use.Analytics->SendTaskCompletion(*rewards);
    auto canvas = _use.Canvas->CanvasTransform();
    _use.Board->FlyToMeter(*rewards, RewardSkuId::Credits, View().CoinsFlyOutTransform(), canvas).Forget();
    _use.Board->FlyToMeter(*rewards, RewardSkuId::Gems, View().GemsFlyOutTransform(), canvas).Forget();
  }
  _use.Sounds->Play(DiceQuestAudio::NewMission);
  // Runs after a failed collect as well: the board turns to the task that the record now holds,
  // and the player isn't kept in the popup.
  _use.Board->ProcessNewTask();
  _use.Canvas->ProcessNewTask();
  _use.Canvas->Canvas().TaskPanel->Glow(false);
  _use.Sounds->Play(DiceQuestAudio::TaskFinishGlow);

  auto config = _use.Data->EventConfig();
  // Read after the collect, when the next task should be in the record. A failed collect leads to
  // the board, even if the bonus task is next.
  bool isBonusNext = rewards && _use.Data->UserProgress().TaskId == int(DiceQuestTaskType::BonusTask) && config &&
                     !config->IsJackPotGame();
  co_await CompleteWhenHidden(isBonusNext ? GoTo(_use.Bonus).Forward().WithoutPayload() : BackToBoard());
}

Task<> DiceQuestGrandPrizeState::OnOpen(CancellationToken token) {
  _use.Sounds->Play(DiceQuestAudio::WinningGrandPrize);
  co_await OpenWindow("DiceQuestGrandPrizePopup", _use.Canvas->CanvasTransform(), token);
  View().SetupView(Common::SkuId::Credits, CreditsIn(_use.Prizes->Convert(Payload())));
  OnTap(View().TakeClicked, &DiceQuestGrandPrizeState::OnCollect);
}

Task<> DiceQuestGrandPrizeState::OnCollect() {
  auto token = GetCancellationToken();
  _use.Sounds->Play(DiceQuestAudio::TreeDissapearing);
  auto rewards = co_await _use.Prizes->Collect(Payload(), token);
  token.ThrowIfCancelled();
  _use.Canvas->ProcessNewTask();
  _use.Canvas->Canvas().TaskPanel->Glow(false);
  // Hidden but not yet closed, as RainCredits still takes the view's FlyTransform as the source of
  // the coins.
  co_await View().Hide();
  if (rewards) co_await RainCredits(CreditsIn(*rewards), token);
  Complete(BackToBoard());
}

// Splits the sum into 16 parts without losing the remainder, which goes to the first: 1000 gives
// 15 parts of 62 and a first one of 70. With 10 credits the first part has all 10 and the others
// are 0.
std::vector<int> DiceQuestGrandPrizeState::Batches(int credits) {
  constexpr int kBatches = 16;
  std::vector<int> batches(kBatches, credits / kBatches);
  batches[0] = credits - (kBatches - 1) * batches[1];
  return batches;
}

// The meter is held in a local for the whole rain. There is no pause before the first batch, so 16
// batches take 15 pauses of 0.6 seconds, 9 in all.
Task<> DiceQuestGrandPrizeState::RainCredits(int credits, CancellationToken token) {
  constexpr double kPause = 0.6;
  auto meter = _use.Board->ShowMeter(RewardSkuId::Credits);
  for (bool isFirst = true; int batch : Batches(credits)) {
    if (!std::exchange(isFirst, false)) co_await Delay(kPause, token);
    Common::TransactionAnimationSettings settings{.PlayAudio = true};
    // Without particles the batch is still added to the meter, just with nothing to wait for.
    if (auto* coins = _use.Particles->GetDefaultParticles(RewardSkuId::Credits)) {
      coins->Owner().SetScale(Engine::vec3(1));
      settings.Wait = coins->SpawnParticlesFromSource(View().FlyTransform());
    }
    _use.Meters->AddAmount(RewardSkuId::Credits, batch, settings);
  }
}

Task<> DiceQuestStarterKitState::OnOpen(CancellationToken token) {
  co_await OpenWindow("DiceQuestStarterKitPopup", _use.Canvas->CanvasTransform(), token);
  auto config = _use.Data->EventConfig();
  View().SetupView(Common::SkuId::DiceQuestDice, config ? config->StartDiceAmount : 0);
  OnTap(View().TakeClicked, &DiceQuestStarterKitState::OnClose);
  _use.Analytics->SendImpressionDiceStarterKitPopup();
}

void DiceQuestStarterKitState::TakeOver() {
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.StarterKitCollected = true; });
}

// The kit is marked as collected before the popup hides, so the board doesn't offer it again when
// it looks for what is due.
Task<> DiceQuestStarterKitState::OnClose() {
  TakeOver();
  return CompleteWhenHidden(BackToBoard());
}

Task<> DiceQuestInfoPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("DiceQuestInfoPopup", _use.Canvas->CanvasTransform(), token);
  _use.Skins->ApplyDynamicView(*View().RootDynamicView, &DiceQuestAssets::InfoPopupSkin);
  auto config = _use.Data->EventConfig();
  View().SetupView(_use.Modes->IsActive() && _use.Feature->IsModesAvailable(), config && config->IsJackPotGame());
  OnTap(View().GrowClicked, &DiceQuestInfoPopupState::OnClose);
}

Task<> DiceQuestLastChancePopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("LastChancePopup", _canvas->CanvasTransform(), token);
  // The board comes here only with at least one die left, so the popup has a count to show.
  View().SetupView(_data->UserProgress().DiceBalance);
  OnTap(View().StayClicked, &DiceQuestLastChancePopupState::OnClose);
  OnTap(View().LeaveClicked, [this] { Leave(); });
}

}  // namespace Features::DiceQuest
