#pragma once
#include "framework/states/State.h"

namespace Features::PlayerInventory {

/// The player's profile with boosters and power-ups, over the map.
class PlayerInventoryState : public State<> {};

/// Keeps the inventory and the popups of the power-ups ready while it runs.
class InventoryPopupsPrewarmController : public Controller<> {};

}  // namespace Features::PlayerInventory
