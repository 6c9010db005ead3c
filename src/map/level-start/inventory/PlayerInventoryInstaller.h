/*
 * Declares the function that binds the player's inventory into a container.
 */
#pragma once

class Container;

namespace Features::PlayerInventory {

void InstallPlayerInventory(Container& container);

}  // namespace Features::PlayerInventory
