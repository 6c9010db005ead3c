/*
 * Declares the single call that adds the Golden Glade's bindings to a container.
 */
#pragma once

class Container;

namespace Features::GoldenGlade {

void InstallGoldenGlade(Container& container);

}  // namespace Features::GoldenGlade
