/*
 * Registers the two views of the golden glade meter and binds the systems that count the challenge
 * and show it.
 */
#include "playfield/hooks/glade/GladeHook.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/hooks/glade/ChallengeSystems.h"
#include "playfield/hooks/glade/ChallengeViewSystems.h"
#include "playfield/hooks/glade/GoldenGladeMeterView.h"

namespace Features::Playfield::GoldenGlade {

void InstallGladeHook(Container& container) {
  // The views are registered by type and apart from the container, which receives only the
  // systems.
  Engine::RegisterComponents<Views::GoldenGladeMeterView, Views::GoldenGladeMeterElementView>();
  Common::Ecs::Installer::BindEcsSystems<InitializeGoldenGladeSystem, GoldenGladeCardPlayedSystem,
                                         View::InitializeGoldenGladeMeterViewSystem, View::UnfoldGoldenGladeViewSystem,
                                         View::GoldenGladeMeterUpdateViewSystem>(container);
}

}  // namespace Features::Playfield::GoldenGlade
