#pragma once
class Container;

namespace Features::Tournaments {

void InstallTournamentAssetsHandler(Container& container);
void InstallTournaments(Container& container);

}  // namespace Features::Tournaments
