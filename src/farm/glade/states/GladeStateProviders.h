#pragma once

class Container;

namespace Features::GoldenGlade {

/// Binds the parts of GladeHub that answer the glade's own slots, arrows and buttons.
void InstallGladeStateProviders(Container& container);

}  // namespace Features::GoldenGlade
