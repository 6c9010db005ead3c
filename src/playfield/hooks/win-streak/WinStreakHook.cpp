/*
 * Registers everything the win streak adds to a level with the engine and the container. The view
 * components, the systems, the level end step, the quit question, the level listener and the
 * lessons are all bound in one call, whatever the deal. Whether a deal has a streak is asked
 * later, by the bound classes themselves.
 */
#include "playfield/hooks/win-streak/WinStreakHook.h"

#include "engine/scene/ComponentType.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/hooks/win-streak/CarrotEndSystems.h"
#include "playfield/hooks/win-streak/CarrotLessons.h"
#include "playfield/hooks/win-streak/CarrotViews.h"
#include "playfield/hooks/win-streak/LeavingWithCarrots.h"
#include "playfield/hooks/win-streak/WaitForWinStreakLevelEndAnimationState.h"
#include "playfield/requests/LevelEndSteps.h"
#include "playfield/tutorial/PlayfieldTutorials.h"

namespace Features::Playfield::WinStreak {

void InstallWinStreakHook(Container& container) {
  using namespace Playfield::Views;
  using namespace Views;
  using namespace Common::Tutorial;
  // Each of these classes carries a static Describe that names its fields and signals.
  Engine::RegisterComponents<WinStreakStartLevelDirectorView, WinStreakWinLevelDirectorView, WinStreakCarrotBoardView,
                             WinStreakCarrotVfxView, WinStreakAreYouSureWithCarrotsPopupView>();
  Common::Ecs::Installer::BindEcsSystems<ReactOnStreakCarrotViewSystem, WinStreakStartAnimationsViewSystem,
                                         ReactOnWinStreakFinalizeStackUnfoldStateSystem,
                                         ProcessPlayedCarrotStackCardViewSystem, WinStreakLayoutViewSystem,
                                         WinStreakFinishLevelSystem, WinStreakAfterGameViewSystem>(container);
  // Bound for all levels, since the state steps back at once when the deal has no streak.
  BindLevelEndStep<WaitForWinStreakLevelEndAnimationState>(container, "WinStreak");
  container.Bind<WinStreakQuitController>().Joins<QuitQuestions>("WinStreakQuitController");
  // Single matters here: the listener stores in OnLevelStarting what OnLevelQuit reads, so both
  // calls must reach the same instance.
  container.Bind<WinStreakLevelListener>().As<ILevelListener>().Single();
  // The two lessons join the same collection under different names and keep separate shown flags,
  // so seeing one does not use up the other.
  container.Bind<TutorialWinStreakMeterController>().Joins<Tutorial::PlayfieldTutorials>("WinStreakMeter");
  container.Bind<TutorialWinStreakCarrotCardController>().Joins<Tutorial::PlayfieldTutorials>("WinStreakCarrotCard");
}

}  // namespace Features::Playfield::WinStreak
