#pragma once

class Container;

namespace Common {

/// Fills the container of the whole game.
void InstallProject(Container& container);

}  // namespace Common
