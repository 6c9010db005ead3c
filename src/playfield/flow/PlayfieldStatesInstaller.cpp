#include "playfield/flow/PlayfieldStatesInstaller.h"

#include "playfield/flow/ExitStates.h"
#include "playfield/flow/LoseFinishPlayfieldState.h"
#include "playfield/flow/PlayfieldMenuState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/QuestionToExitFromPlayfieldState.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "playfield/flow/WinFinishPlayfieldState.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/finish/presentation/FinishPresentation.h"
#include "playfield/presentation/PlayfieldPresentation.h"
#include "playfield/views/PlayfieldQuestionView.h"

namespace Features::Playfield::Installers {

void InstallPlayfieldStates(Container& container) {
  container.Promise<Data::StartLevelConfig, Finish::FinishLevelEndBehaviour, Views::PlayfieldCanvas,
                    Views::PlayfieldCameraBackgroundCanvas>();
  container.Bind<LevelHolders>().Transient();
  BindHolder<IPlayfieldExitStates>(container);
  container.Bind<MainMapPlayfieldExitStates>().Single();
  container.Bind<GoldenGladePlayfieldExitStates>().Single();
  container.Bind<MasterLeaguePlayfieldExitStates>().Single();
  Finish::InstallWinBehaviours(container);
  Engine::RegisterComponents<Views::PlayfieldQuestionView>();
  Common::InstallPopupBackgrounds(
      container, [](const InjectContext& context) { return context.In.Resolve<Data::StartLevelConfig>()->LevelType; });

  container.Bind<RootPlayFieldState>();
  container.Bind<PlayfieldStateMachine>();
  container.Bind<Controllers::LoadPlayfieldBackgroundController>();
  container.Bind<CorePlayfieldState>();
  container.Bind<LevelEndSteps>().Transient();
  container.Bind<PlayfieldMenuState>();
  container.Bind<QuestionToExitFromPlayfieldState>();
  container.Bind<GeneralQuitController>();
  container.Bind<WaitForAllAnimationEndState>();
  container.Bind<WaitForAfterGamePlayfieldState>();
  container.Bind<WaitForExplodePlayfieldState>();
  container.Bind<WaitForPlayfieldFadeAnimationState>();
  container.Bind<WaitForPiggyLevelEndAnimationState>();
  container.Bind<WaitForWinStreakLevelEndAnimationState>();
  container.Bind<WinFinishPlayfieldState>();
  container.Bind<LoseFinishPlayfieldState>();
  container.Bind<Common::LevelUpController>();
  container.Bind<Common::CheckLevelUpOnWinController>();
}

void InstallPlayfieldSystems(Container& container) {
  InstallPlayfield(container);
  InstallBoosterSystems(container);
  InstallLevelEndSystems(container);
  InstallPlayfieldPresentation(container);
  InstallLevelEndPresentation(container);
}

}  // namespace Features::Playfield::Installers
