/*
 * Registers the flow of a level with the container through two entry points, one for states,
 * controllers and ways out, the other for systems and their presentation. What exists just while a
 * level is in play is bound as a holder, so that long-lived code can ask whether there is a value.
 * End steps and one quit question are bound under text names, while the other classes are found by
 * their type.
 */
#include "playfield/flow/PlayfieldStatesInstaller.h"

#include "playfield/animals/AnimalSystems.h"
#include "playfield/animals/presentation/AnimalPresentation.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/boosters/presentation/BoosterPresentation.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/finish/presentation/FinishPresentation.h"
#include "playfield/finish/report/LevelReportInstaller.h"
#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/ExitStates.h"
#include "playfield/flow/LevelEndChain.h"
#include "playfield/flow/LevelPlayController.h"
#include "playfield/flow/LevelPublisher.h"
#include "playfield/flow/LevelRecorder.h"
#include "playfield/flow/LevelSceneController.h"
#include "playfield/flow/LoseFinishPlayfieldState.h"
#include "playfield/flow/PlayfieldMenuState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/QuestionToExitFromPlayfieldState.h"
#include "playfield/flow/RecordWinState.h"
#include "playfield/flow/RewardsQuitController.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "playfield/flow/WaitingStates.h"
#include "playfield/flow/WinFinishPlayfieldState.h"
#include "playfield/obstacles/ObstacleSystems.h"
#include "playfield/obstacles/presentation/ObstaclePresentation.h"
#include "playfield/power-ups/PowerUpSystems.h"
#include "playfield/power-ups/presentation/PowerUpPresentation.h"
#include "playfield/presentation/PlayfieldPresentation.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"
#include "playfield/presentation/background/PlayfieldSaveZone.h"
#include "playfield/views/PlayfieldQuestionView.h"

namespace Features::Playfield::Installers {

/// What belongs to the level in play, beside its deal and its index.
static void InstallLevelHolders(Container& container) {
  // LoseFinishPlayfieldState and QuestionToExitFromPlayfieldState ask for this interface and so
  // needn't know which kind of level they leave.
  BindHolder<IPlayfieldExitStates>(container);
  BindHolder<Data::StartLevelConfig>(container);
  BindHolder<Data::TournamentLevelData>(container);
  BindHolder<Finish::FinishLevelEndBehaviour>(container);
  // LevelSceneController fills this holder and the next one after it has made the canvases.
  BindHolder<Views::PlayfieldCanvas>(container);
  BindHolder<Views::PlayfieldCameraBackgroundCanvas>(container);
  container.Bind<LevelPublisher>().Transient();
}

static void InstallLevelEndSteps(Container& container) {
  // The text names the step within the level's end, so a change of it has to reach whatever refers
  // to the step by name.
  BindLevelEndStep<RecordWinState>(container, "RecordWin");
  BindLevelEndStep<WaitForAllAnimationEndState>(container, "WaitForAllAnimationEnd");
  BindLevelEndStep<WaitForAfterGamePlayfieldState>(container, "AfterGame");
  BindLevelEndStep<WaitForExplodePlayfieldState>(container, "Explode");
  BindLevelEndStep<WaitForPlayfieldFadeAnimationState>(container, "Fade");
  BindLevelEndStep<WinFinishPlayfieldState>(container, "WinFinish");
  BindLevelEndStep<LoseFinishPlayfieldState>(container, "LoseFinish");
  InstallLevelEndPopups(container);
  Finish::InstallWinBehaviours(container);
  // CheckLevelUpOnWinController makes this one through a factory, so the two bindings belong
  // together.
  container.Bind<Common::LevelUpController>();
  container.Bind<Common::CheckLevelUpOnWinController>();
}

/// Outside of levels windows look as on the main map.
static Common::GameLevelType LevelTypeInPlay(const InjectContext& context) {
  // The holder is asked at each call, because the answer changes as levels come and go. During a
  // Glade level this gives Glade, and with no level in play MainMap. HasValue has to be checked
  // first, since outside a level there is no current value to read.
  auto start = context.In.Supply<Ref<ObjectHolderAcrossControllersChildren<Data::StartLevelConfig>>>();
  return start->HasValue() ? start->CurrentValue()->LevelType : Common::GameLevelType::MainMap;
}

void InstallPlayfieldStates(Container& container) {
  InstallLevelHolders(container);
  InstallLevelEndSteps(container);
  container.Bind<MainMapPlayfieldExitStates>().Single();
  container.Bind<GoldenGladePlayfieldExitStates>().Single();
  container.Bind<MasterLeaguePlayfieldExitStates>().Single();
  Engine::RegisterComponents<Views::PlayfieldQuestionView, SaveZone::PlayfieldSaveZone>();
  // The function itself is handed over, not its result, so the level type can be looked up later,
  // when a level may be in play.
  Common::InstallPopupBackgrounds(container, LevelTypeInPlay);

  container.Bind<RootPlayFieldState>();
  // The recorder keeps nothing between calls but its needs, so separate instances work alike.
  container.Bind<LevelRecorder>().Transient();
  container.Bind<LevelSceneController>();
  container.Bind<Controllers::LoadPlayfieldBackgroundController>();
  container.Bind<LevelPlayController>();
  container.Bind<PlayfieldStateMachine>();
  container.Bind<CorePlayfieldState>();
  container.Bind<PlayfieldMenuState>();
  container.Bind<QuestionToExitFromPlayfieldState>();
  // Bound without a row, because it is the fallback when none of the joined questions applies.
  container.Bind<GeneralQuitController>();
  // Joins the questions that QuestionToExitFromPlayfieldState goes through; its row also says
  // whether something is at stake.
  container.Bind<RewardsQuitController>().Joins<QuitQuestions>("RewardsQuitController");
}

// Boosters, obstacles, level end, animals and power-ups each have their systems installed ahead of
// their presentation. Whoever removes one of them has to take out both calls.
void InstallPlayfieldSystems(Container& container) {
  InstallPlayfield(container);
  InstallBoosterSystems(container);
  InstallObstacleSystems(container);
  InstallLevelEndSystems(container);
  InstallLevelReport(container);
  InstallPlayfieldPresentation(container);
  InstallBoosterPresentation(container);
  InstallObstaclePresentation(container);
  InstallLevelEndPresentation(container);
  InstallAnimalSystems(container);
  InstallAnimalPresentation(container);
  InstallPowerUpSystems(container);
  InstallPowerUpPresentation(container);
}

}  // namespace Features::Playfield::Installers
