#pragma once
#include "base/Container.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/player/repositories/SaveNotifier.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/requests/PlayfieldExitStates.h"
#include "playfield/views/finish/LeaveViews.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {

/// Writes a lost level into the player's record, shows what it brought, and asks how to go on.
class LoseFinishPlayfieldState
    : public Common::WindowState<Views::FinishLevel::FinishLevelWithLooseView, FinishPlayfieldEvent> {
 public:
  LoseFinishPlayfieldState(Factory<Finish::FinishLevelStatsViewController> stats,
                           Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                           Ref<Common::IRepository<Common::ICropDataPart>> crops, Ref<Data::StartLevelConfig> start,
                           Ref<Common::CropArrayIndex> levelIndex, Ref<Common::IRequestSaveNotifier> save,
                           Ref<Common::IFinanceAnalytics> finance, Ref<Common::IBackgroundCanvasViewModel> background,
                           Many<ILevelListener> listeners, Ref<IPlayfieldExitStates> exitStates)
      : _stats(std::move(stats)),
        _player(std::move(player)),
        _crops(std::move(crops)),
        _startLevelConfig(std::move(start)),
        _levelIndex(std::move(levelIndex)),
        _saveNotifier(std::move(save)),
        _financeAnalytics(std::move(finance)),
        _background(std::move(background)),
        _listeners(std::move(listeners)),
        _exitStates(std::move(exitStates)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }  // only its buttons lead on
  StackInstruction AfterFailure() override;

 private:
  void UpdatePlayerDataByLost();
  void TryIncrementStatsLevelOnLost(Common::IUnmappedPlayerDataPart& player);
  void OnRetryButtonClick();
  void OnExitButtonClick();

  Factory<Finish::FinishLevelStatsViewController> _stats;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
  Ref<Data::StartLevelConfig> _startLevelConfig;
  Ref<Common::CropArrayIndex> _levelIndex;
  Ref<Common::IRequestSaveNotifier> _saveNotifier;
  Ref<Common::IFinanceAnalytics> _financeAnalytics;
  Ref<Common::IBackgroundCanvasViewModel> _background;
  Many<ILevelListener> _listeners;
  Ref<IPlayfieldExitStates> _exitStates;

  Ref<Finish::FinishLevelStatsViewController> _statsController;
};

}  // namespace Features::Playfield
