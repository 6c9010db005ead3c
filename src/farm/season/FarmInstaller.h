#pragma once

class Container;

namespace Features::Farm {

/// The seasonal farm: its service, what is stored of it, and the gems.
void InstallFarm(Container& container);

}  // namespace Features::Farm
