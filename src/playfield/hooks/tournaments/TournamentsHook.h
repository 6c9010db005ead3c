#pragma once

class Container;

namespace Features::Playfield::Tournament {

/// The tournament in a level: lucky cards, their points, and its lessons there.
void InstallTournamentsHook(Container& container);

}  // namespace Features::Playfield::Tournament
