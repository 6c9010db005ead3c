#pragma once

class Container;

namespace Common::Tutorial {

void InstallTournamentTutorials(Container& container);

}  // namespace Common::Tutorial
