#pragma once
#include "playfield/flow/LevelUpControllers.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/player/repositories/SaveNotifier.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/requests/PlayfieldExitStates.h"
#include "playfield/views/finish/WinWindow.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {

/// Writes a won level into the player's record, shows the stars, and asks how to go on.
class WinFinishPlayfieldState
    : public Common::WindowState<Views::FinishLevel::FinishLevelWithWinView, FinishPlayfieldEvent> {
 public:
  static constexpr int ReplayButtonOpenLevel = 5;  ///< earlier levels only offer the next one

  WinFinishPlayfieldState(Factory<Finish::FinishLevelStatsViewController> stats,
                          Factory<Common::CheckLevelUpOnWinController> levelUp,
                          Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                          Ref<Common::IRepository<Common::ICropDataPart>> crops, Ref<Data::StartLevelConfig> start,
                          Ref<Common::CropArrayIndex> levelIndex, Ref<Common::IRequestSaveNotifier> save,
                          Ref<Common::IFinanceAnalytics> finance, Ref<Common::IBackgroundCanvasViewModel> background,
                          Ref<Finish::IWinLevelSpecificBehaviour> behaviour,
                          Ref<Finish::FinishLevelEndBehaviour> endBehaviour, Many<ILevelListener> listeners,
                          Ref<IPlayfieldExitStates> exitStates)
      : _stats(std::move(stats)),
        _checkLevelUp(std::move(levelUp)),
        _player(std::move(player)),
        _crops(std::move(crops)),
        _startLevelConfig(std::move(start)),
        _levelIndex(std::move(levelIndex)),
        _saveNotifier(std::move(save)),
        _financeAnalytics(std::move(finance)),
        _background(std::move(background)),
        _winBehaviour(std::move(behaviour)),
        _endBehaviour(std::move(endBehaviour)),
        _listeners(std::move(listeners)),
        _exitStates(std::move(exitStates)) {}

 protected:
  Task<> OnOpen(CancellationToken) override { return {}; }  // the window opens after the level-up
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }  // only its buttons lead on
  StackInstruction AfterFailure() override;

 private:
  void UpdatePlayerDataByWon();
  Task<> CheckLevelUp();
  Task<> RunWonPopup(CancellationToken token);
  bool IsOnlyNextButton() const;
  Task<> OnNextButtonClick();
  Task<> OnReplayButtonClick();

  Factory<Finish::FinishLevelStatsViewController> _stats;
  Factory<Common::CheckLevelUpOnWinController> _checkLevelUp;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
  Ref<Data::StartLevelConfig> _startLevelConfig;
  Ref<Common::CropArrayIndex> _levelIndex;
  Ref<Common::IRequestSaveNotifier> _saveNotifier;
  Ref<Common::IFinanceAnalytics> _financeAnalytics;
  Ref<Common::IBackgroundCanvasViewModel> _background;
  Ref<Finish::IWinLevelSpecificBehaviour> _winBehaviour;
  Ref<Finish::FinishLevelEndBehaviour> _endBehaviour;
  Many<ILevelListener> _listeners;
  Ref<IPlayfieldExitStates> _exitStates;

  int _oldStarsCount = 0;
};

}  // namespace Features::Playfield
