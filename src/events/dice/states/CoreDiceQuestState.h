/*
 * Declares the state from which the board's other states are reached. Most of the factories in
 * Needs make states that it goes to, which ends it; the two tutorial controllers run as its
 * children while it stays. Both what is due on entry and the button handlers end in the same
 * answer, so the handlers test whether it is given before they act.
 */
#pragma once
#include "events/dice/board/DiceQuestBoardViewModel.h"
#include "events/dice/lessons/DiceQuestBoardLessons.h"
#include "events/dice/states/DicePurchaseStates.h"
#include "events/dice/states/DiceQuestTaskStates.h"
#include "events/dice/states/DiceQuestThrowStates.h"

namespace Features::DiceQuest {

/// The board with nothing under way. On entry it sees to what is due: lessons, the start dice, a finished task. Then it
/// waits for a button.
class CoreDiceQuestState : public DiceQuestIdleState {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<Common::IRepository<DiceQuestData>> Record;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestSounds> Sounds;
    Ref<DiceQuestTutorialService> Tutorials;
    Ref<IDiceQuestAnalytics> Analytics;
    Factory<TutorialDiceQuestBoardController> BoardTutorial;
    Factory<DiceQuestJPKeyTutorialController> KeyTutorial;
    Factory<DiceQuestInfoPopupState> Info;
    Factory<DiceQuestStarterKitState> StarterKit;
    Factory<DiceQuestTaskRewardState> TaskReward;
    Factory<DiceQuestRollDiceState> Roll;
    Factory<DiceQuestOutOfDiceState> OutOfDice;
    Factory<DiceQuestLastChancePopupState> LastChance;
  };
  explicit CoreDiceQuestState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  /// Empty: the player has the word.
  Task<StackInstruction> WhatIsDue(CancellationToken token);
  void OnExitButtonClicked();
  void OnRollDiceButtonClicked();
  // Called once at most for each instance, behind the _isRolling guard; it completes the state
  // with the out-of-dice popup or the roll.
  Task<> DecideNextState(CancellationToken token);
  Task<> GrowJackpot();
  bool IsOutOfDice() const { return _use.Data->UserProgress().DiceBalance < 1; }
  // Needs an open canvas, as it dereferences the button without a test. OnStop therefore looks at
  // the button itself.
  DiceQuestRollDiceButtonView& RollButton() const { return *_use.Canvas->Canvas().RollDiceButton; }

  Needs _use;
  // Raised by the first press and not lowered here, as the press ends in another state.
  bool _isRolling = false;
};

}  // namespace Features::DiceQuest
