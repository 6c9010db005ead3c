#pragma once
#include "playfield/requests/LevelEndSteps.h"

namespace Features::Playfield {

/// The ending that the event tells of; a loss that the player has asked for is LevelEnding::Abandoned instead.
unsigned EndingOf(const FinishPlayfieldEvent& finish);
/// The states of the bound steps of one ending, each run when the one before has gone back.
StackInstruction LevelEndChain(const Joined<LevelEndSteps>& steps, unsigned ending, const FinishPlayfieldEvent& finish);

/// The steps that show a popup.
void InstallLevelEndPopups(Container& container);

}  // namespace Features::Playfield
