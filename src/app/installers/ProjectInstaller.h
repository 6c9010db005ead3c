#pragma once
#include <span>

class Container;

namespace Common {

/// One place in the fixed order in which the parts of the game are installed. Lists of bindings follow this
/// order, so a part never moves.
struct InstallerPosition {
  const char* Name;
  void (*Install)(Container&) = nullptr;  ///< none: not built
};
std::span<const InstallerPosition> InstallerPositions();

/// Fills the container of the whole game.
void InstallProject(Container& container);

}  // namespace Common
