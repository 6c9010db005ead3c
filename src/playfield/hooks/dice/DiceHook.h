#pragma once

class Container;

namespace Features::Playfield::DiceQuest {

/// Energy for the dice quest on the cards of every level, while the quest runs.
void InstallDiceHook(Container& container);

}  // namespace Features::Playfield::DiceQuest
