#pragma once
class Container;

namespace Features::Hub {

/// The map's machine, its hub and the hub's own states of the chain.
void InstallMapHub(Container& container);

}  // namespace Features::Hub
