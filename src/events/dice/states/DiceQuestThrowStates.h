/*
 * Declares the two states of a throw. The roll state comes first and reaches the marker state
 * through its factory, and the marker state in turn leads to the task reward state or the board.
 * The payload is all that passes directly between the two; the rest they read from the services in
 * their Needs.
 */
#pragma once
#include "events/dice/board/DiceQuestBoardViewModel.h"
#include "events/dice/lessons/DiceQuestBoardLessons.h"
#include "events/dice/service/DiceQuestService.h"
#include "events/dice/states/DiceQuestTaskStates.h"
#include "framework/controllers/KeepsPayload.h"

namespace Features::DiceQuest {

// The roll state fills this by position, so the order of the fields matters: a 4 thrown from tile
// 7 is {4, 7}. Both are ints, so a swap would still compile.
struct PlayerMarkerStatePayload {
  int ThrowResult = 0, StartTile = 0;
};

/// The token walks, and the player gets what lies where it stops.
class DiceQuestPlayerMarkerState : public KeepsPayload<State<PlayerMarkerStatePayload>> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestPrizes> Prizes;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestNetworkEventAggregator> Errors;
    Factory<DiceQuestJPTooltipTutorialController> JackpotTutorial;
    Factory<DiceQuestTaskRewardState> TaskReward;
  };
  explicit DiceQuestPlayerMarkerState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

/// The die rolls while the server is told of the throw. Its result is known before.
class DiceQuestRollDiceState : public State<> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestService> Service;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestSounds> Sounds;
    Ref<DiceQuestNetworkEventAggregator> Errors;
    Factory<DiceQuestPlayerMarkerState> Marker;
  };
  explicit DiceQuestRollDiceState(Needs needs) : _use(std::move(needs)) {}

 private:
  // Nothing to prepare: the checks and the roll are all in RunningForResult, which can answer with
  // the next state.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::DiceQuest
