/*
 * Runs the board between throws. Initialization draws the stored record and hooks up the buttons;
 * then WhatIsDue is asked once, and its answer or a later press completes the state with the one
 * to go to next. A press on the roll button raises _isRolling, which shuts out a second press and
 * keeps record updates from redrawing the board. Leaving the screen isn't an answer: it goes up as
 * an event.
 */
#include "events/dice/states/CoreDiceQuestState.h"

#include "base/FrameLoop.h"
#include "tutorials/core/RunLesson.h"

namespace Features::DiceQuest {

Task<> CoreDiceQuestState::OnInitialize(CancellationToken) {
  auto& canvas = _use.Canvas->Canvas();
  _use.Board->ShowAsStored();
  Listen(_use.Record->OnUpdated, [this](auto&) {
    if (!_isRolling) _use.Board->ShowAsStored();
  });
  Listen(canvas.ExitButtonClicked, &CoreDiceQuestState::OnExitButtonClicked);
  Listen(canvas.InfoButtonClicked, [this] { Complete(GoTo(_use.Info).WithoutPayload()); });
  Listen(canvas.RollDiceButton->RollDiceButtonClicked, &CoreDiceQuestState::OnRollDiceButtonClicked);
  RollButton().SetIsStateValidToThrow(true);
  return {};
}

Task<> CoreDiceQuestState::OnStop(bool) {
  if (auto& button = _use.Canvas->Canvas().RollDiceButton) button->SetIsStateValidToThrow(false);
  return {};
}

Task<StackInstruction> CoreDiceQuestState::RunningForResult(CancellationToken token) {
  auto due = co_await WhatIsDue(GetCancellationToken(token));
  // An empty answer must not complete the state, or the buttons would have nothing left to decide.
  if (due.HasValue()) Complete(std::move(due));
  co_return co_await DiceQuestIdleState::RunningForResult(std::move(token));
}

// The first check that applies decides, so the order counts. With StartDiceAmount 5 and nothing
// seen yet, an entry leads to the info popup; once that part is complete, an entry leads to the
// starter kit, and with the kit collected the lesson runs.
Task<StackInstruction> CoreDiceQuestState::WhatIsDue(CancellationToken token) {
  auto& tutorials = *_use.Tutorials;
  if (tutorials.IsBoardTutorialRequired() && tutorials.IsHowToPlayPopupRequired()) {
    tutorials.CompleteHowToPlayBoardTutorialPart();
    co_return GoTo(_use.Info).WithoutPayload();
  }
  auto player = DicePlayerOf(*_use.Player);
  auto config = _use.Data->EventConfig();
  if (config && config->StartDiceAmount > 0 && !player.StarterKitCollected) {
    co_return GoTo(_use.StarterKit).WithoutPayload();
  }
  if (tutorials.IsBoardTutorialRequired()) {
    auto lesson = Children().RunToDispose(_use.BoardTutorial, {}, {.Token = token});
    bool isShown = co_await Common::Tutorial::HoweverItEnds(std::move(lesson), token);
    // Marked also when the lesson wasn't shown, so that one that fails doesn't come up at the next
    // entry.
    tutorials.MarkBoardTutorialShown();
    if (isShown) OnRollDiceButtonClicked();  // the player has pressed the lesson's copy of the button
    co_return StackInstruction();
  }
  if (_use.Data->TaskType() == DiceQuestTaskType::JackpotTask) {
    co_await Common::Tutorial::HoweverItEnds(Children().RunToDispose(_use.KeyTutorial, {}, {.Token = token}), token);
  }
  // The flag is up after a failed collect. Without it the board and the reward state would send
  // the player back and forth.
  if (_use.Data->HasRewards(DiceQuestRewardType::TASK_REWARD) && !player.SkipCheckCompletionReward) {
    co_return GoTo(_use.TaskReward).WithoutPayload();
  }
  if (_use.Data->AreAllTasksCompleted()) BubbleEvent(ExitFromDiceQuestRequestedEvent());
  co_return StackInstruction();
}

void CoreDiceQuestState::OnExitButtonClicked() {
  if (Answer.IsDone()) return;
  // Only with the time up and at least one die left does the way out lead through the last-chance
  // popup.
  if (_use.Data->IsTimeUp() && !IsOutOfDice()) return Complete(GoTo(_use.LastChance).WithoutPayload());
  BubbleEvent(ExitFromDiceQuestRequestedEvent());
}

void CoreDiceQuestState::OnRollDiceButtonClicked() {
  if (Answer.IsDone() || std::exchange(_isRolling, true)) return;
  RollButton().SetIsStateValidToThrow(false);
  DecideNextState(GetCancellationToken()).Forget();
}

Task<> CoreDiceQuestState::DecideNextState(CancellationToken token) {
  if (IsOutOfDice()) {
    _use.Analytics->SendClickRollBtn();
    co_return Complete(GoTo(_use.OutOfDice).WithoutPayload());
  }
  auto config = _use.Data->EventConfig();
  if (config && config->IsJackPotGame()) {
    constexpr double kSoundDelay = 0.3;
    // Not awaited: the state moves on after 0.3 seconds, however long the sparks fly.
    GrowJackpot().Forget();
    _use.Sounds->Play(DiceQuestAudio::JpAccumulation, kSoundDelay);
    co_await Delay(kSoundDelay, token);
  }
  Complete(GoTo(_use.Roll).WithoutPayload());
}

Task<> CoreDiceQuestState::GrowJackpot() {
  auto& canvas = _use.Canvas->Canvas();
  Engine::Link<DiceQuestJackpotView> panel = canvas.JackpotPanel;
  panel->BrightenPanel();
  co_await RollButton().PlaySparksParticles(panel->ParticlesTargetTransform());
  // The view may have gone while the sparks flew.
  if (!panel) co_return;
  _use.Canvas->UpdateJackpotPanel(false);
  panel->DarkenPanel();
}

}  // namespace Features::DiceQuest
