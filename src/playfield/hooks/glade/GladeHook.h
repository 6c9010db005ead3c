/*
 * Declares the call that adds the golden glade challenge to a container.
 */
#pragma once

class Container;

namespace Features::Playfield::GoldenGlade {

void InstallGladeHook(Container& container);

}  // namespace Features::Playfield::GoldenGlade
