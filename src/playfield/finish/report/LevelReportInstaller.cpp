/*
 * Binds the listeners and systems that watch a level and report on it.
 */
#include "playfield/finish/report/LevelReportInstaller.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/finish/report/AnimalEvents.h"
#include "playfield/finish/report/BoosterEventSystems.h"
#include "playfield/finish/report/CollectLevelEndedEventDataSystem.h"
#include "playfield/finish/report/StackStatisticsSystems.h"

namespace Features::Playfield::Installers {

void InstallLevelReport(Container& container) {
  using namespace Events;
  // One shared instance is essential: CollectLevelEndedEventDataSystem takes the same
  // LevelReporter that is told of a quit. With two instances, Quitting would be raised on one
  // while the system held the other.
  container.Bind<LevelReporter>().As<ILevelListener>().Single();
  container.Bind<SamsTreatReporter>().As<ILevelListener>().Single();
  // The system that sets the card statuses is listed before the one that computes figures from
  // them.
  Common::Ecs::Installer::BindEcsSystems<UpdateOpenedStackCardStatusSystem, CalculateUnplayableCardSequenceSystem,
                                         CollectLevelEndedEventDataSystem, UndoEventSystem, Plus5EventSystem,
                                         CornerWildEventSystem, Bonus::MouseEventSystem, BombExplodeEventSystem>(
      container);
}

}  // namespace Features::Playfield::Installers
