/*
 * Registers the presentation of a level's end with the container: the controllers singly, and the
 * systems as one list through BindEcsSystems.
 */
#include "playfield/finish/presentation/FinishPresentation.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/finish/presentation/AfterGameSystem.h"
#include "playfield/finish/presentation/BoardEndSystems.h"
#include "playfield/finish/presentation/FinishLevelStatsFarmViewController.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/finish/presentation/OfferSystems.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/TournamentEnergyView.h"
#include "playfield/views/meters/CreditsTextView.h"
#include "presentation/components/Controls.h"

namespace Features::Playfield::Installers {

void InstallLevelEndPresentation(Container& container) {
  // AfterGamePlayfieldSystem asks for a Factory of this controller in its Needs, so the two
  // bindings go together.
  container.Bind<Finish::PlayAudioOnWinLevelController>();
  container.Bind<Finish::FinishLevelStatsViewController>();
  container.Bind<Finish::FinishLevelStatsClassicViewController>();
  container.Bind<Finish::FinishLevelStatsFarmViewController>();
  // The list reaches beyond Finish: ExplodePlayfieldSystem comes from Explode, and others from
  // Views, Stars and Plus5. A new system must be named here to be bound by this call.
  Common::Ecs::Installer::BindEcsSystems<Finish::AfterGamePlayfieldSystem, Finish::FinishWaitAllAnimationSystem,
                                         Finish::FinishPlayfieldFadeSystem, Explode::ExplodePlayfieldSystem,
                                         Views::ProposeFinishLevelViewSystem, Stars::Views::StarViewSystem,
                                         Plus5::Views::PlayAudioOnUsePlus5System>(container);
}

}  // namespace Features::Playfield::Installers
