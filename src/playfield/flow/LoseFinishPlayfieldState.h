/*
 * A window state whose result says where the flow goes after a loss. Its payload is the event that
 * ended the level, which the listeners, the statistics and the extra parts receive too. OnOpen has
 * to run before OnShow, as it creates the statistics controller that OnShow executes.
 */
#pragma once
#include "base/Container.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/states/StoredResources.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/flow/LevelResultParts.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/IPlayfieldExitStates.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/views/finish/LeaveViews.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {

/// Writes a lost level into the player's record, shows what it brought, and asks how to go on.
class LoseFinishPlayfieldState
    : public Common::WindowState<Views::FinishLevel::FinishLevelWithLooseView, FinishPlayfieldEvent>,
      public KeepResourcesAttribute<ContextType::Playfield> {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Data::StartLevelConfig> Start;
    // The index that a retry starts again.
    Ref<Common::CropArrayIndex> LevelIndex;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IFinanceAnalytics> FinanceAnalytics;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<IPlayfieldExitStates> ExitStates;
    Factory<Finish::FinishLevelStatsViewController> Stats;
    Joined<LevelResultParts> Parts;
    Many<ILevelListener> Listeners;
  };
  explicit LoseFinishPlayfieldState(Needs needs) : _use(std::move(needs)) {}

 protected:
  // Writes the record before its first await, so the loss is noted even when the window can't be
  // loaded.
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }  // only its buttons lead on
  // Finance analytics are normally enabled at the end of OnShow; a failure may come before that,
  // so this way out enables them too.
  StackInstruction AfterFailure() override;

 private:
  void UpdatePlayerDataByLost();
  // Changes the record it is given, so call it from within an Update of the player's repository.
  void TryIncrementStatsLevelOnLost(Common::IUnmappedPlayerDataPart& player);
  void OnRetryButtonClick();
  void OnExitButtonClick();

  Needs _use;
  Ref<Finish::FinishLevelStatsViewController> _statsController;
};

}  // namespace Features::Playfield
