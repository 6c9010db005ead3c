#pragma once

class Container;

namespace Features::LevelProposal {

/// The level-start popup, and the player's inventory.
void InstallLevelProposal(Container& container);

}  // namespace Features::LevelProposal
