#pragma once
#include "framework/states/State.h"

// What the states of the board say to each other.

namespace Features::DiceQuest {

/// The board waits for the player. It lies at the bottom of the stack: a state that has done its part answers with
/// BackToBoard.
class DiceQuestIdleState : public State<> {};
inline StackInstruction BackToBoard() { return StateMachineTools::GoBackTo<DiceQuestIdleState>(); }

/// Rises to the root state, which leaves the board for the map.
class ExitFromDiceQuestRequestedEvent : public AnonymousControllerEvent {};

/// A call of a state has failed. The state goes on; the board tells the player.
struct DiceQuestNetworkEventAggregator : Object {
  Event<> NoInternetConnection, NetworkError;
  /// An online player has to wait for another reason.
  void CannotCall(bool isOnline) { isOnline ? NetworkError() : NoInternetConnection(); }
};

}  // namespace Features::DiceQuest
