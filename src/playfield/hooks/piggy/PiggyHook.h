#pragma once

class Container;

namespace Features::Playfield::Piggy {

/// The piggy bank's share of a level: the show at its end.
void InstallPiggyHook(Container& container);

}  // namespace Features::Playfield::Piggy
