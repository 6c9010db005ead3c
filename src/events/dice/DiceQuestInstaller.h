#pragma once

class Container;

namespace Features::DiceQuest {

/// The dice quest: its service, what is stored of it, its board and its badge on the map.
void InstallDiceQuest(Container& container);

}  // namespace Features::DiceQuest
