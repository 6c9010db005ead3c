#pragma once
#include "framework/states/State.h"

namespace Features::DiceQuest {

/// The door to the dice quest's board.
class RootDiceQuestStateBase : public RootState<> {};

}  // namespace Features::DiceQuest
