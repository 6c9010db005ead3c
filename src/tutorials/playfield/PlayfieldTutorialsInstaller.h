#pragma once
class Container;

namespace Common::Tutorial {

/// The lessons inside levels, and the system that starts them. After InstallEcs.
void InstallPlayfieldTutorials(Container& container);

}  // namespace Common::Tutorial
