/*
 * Declares the state that takes over with a FinishPlayfieldEvent once a level is lost. The
 * constructor fills in the services, repositories and factories; the last three members belong to
 * a single run: the event, the window and the flag for leaving. A StackInstruction, the type that
 * Leave accepts, says which state comes next.
 */
#pragma once
#include "base/Container.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/states/State.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/requests/PlayfieldExitStates.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {
namespace Views::FinishLevel {
// Declared only, so that the window's header stays out of whatever includes this one. A Ref to the
// incomplete type can be held here, but code that calls into the view needs the full definition.
class FinishLevelWithLooseView;
}

/// Writes a lost level into the player's record, shows what it brought, and asks how to go on.
class LoseFinishPlayfieldState : public State<FinishPlayfieldEvent> {
 public:
  // The arguments are taken by value and moved on, so a temporary costs no second copy. Members
  // are initialized in the order of their declaration, whatever the order of this list; keep both
  // alike.
  LoseFinishPlayfieldState(Ref<Common::IAssetProvider> assets, Factory<Finish::FinishLevelStatsViewController> stats,
                           Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                           Ref<Common::IRepository<Common::ICropDataPart>> crops, Ref<Data::StartLevelConfig> start,
                           Ref<Common::CropArrayIndex> levelIndex, Ref<Common::IRequestSaveNotifier> save,
                           Ref<Common::IFinanceAnalytics> finance, Ref<Common::IBackgroundCanvasViewModel> background,
                           Many<ILevelListener> listeners, Ref<IPlayfieldExitStates> exitStates)
      : _assets(std::move(assets)),
        _stats(std::move(stats)),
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
  Task<> OnInitialize(FinishPlayfieldEvent finish, CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  using LooseView = Views::FinishLevel::FinishLevelWithLooseView;
  void UpdatePlayerDataByLost();
  void TryIncrementStatsLevelOnLost(Common::IUnmappedPlayerDataPart& player);
  Task<> RunLostPopup(CancellationToken token);
  void OnRetryButtonClick();
  void OnExitButtonClick();
  void Leave(StackInstruction where);

  Ref<Common::IAssetProvider> _assets;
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

  // Not set by the constructor, so the event type must stay default-constructible.
  FinishPlayfieldEvent _finish;
  // Empty after construction; code that may run before the window exists has to check it.
  Ref<LooseView> _popup;
  bool _isLeaving = false;
};

}  // namespace Features::Playfield
