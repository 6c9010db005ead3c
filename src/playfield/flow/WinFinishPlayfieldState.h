#pragma once
#include "common/finance/FinanceAnalytics.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/states/StoredResources.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/flow/LevelResultParts.h"
#include "playfield/flow/LevelUpControllers.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/requests/PlayfieldExitStates.h"
#include "playfield/views/finish/WinWindow.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "store/purchase/api/IPurchaseCountController.h"

namespace Features::Playfield {

/// Writes a won level into the player's record, shows the stars, and asks how to go on.
class WinFinishPlayfieldState
    : public Common::WindowState<Views::FinishLevel::FinishLevelWithWinView, FinishPlayfieldEvent>,
      public KeepResources<ContextType::Playfield> {
 public:
  static constexpr int ReplayButtonOpenLevel = 5;  ///< earlier levels only offer the next one

  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Data::StartLevelConfig> Start;
    Ref<Common::CropArrayIndex> LevelIndex;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Payments::IPurchaseCountController> Purchases;
    Ref<Common::IFinanceAnalytics> FinanceAnalytics;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<IPlayfieldExitStates> ExitStates;
    Factory<Finish::FinishLevelStatsViewController> Stats;
    Joined<LevelResultParts> Parts;
    Many<ILevelListener> Listeners;
    Factory<Common::CheckLevelUpOnWinController> CheckLevelUp;
    Ref<Finish::IWinLevelSpecificBehaviour> WinBehaviour;
    Ref<Finish::FinishLevelEndBehaviour> EndBehaviour;
  };
  explicit WinFinishPlayfieldState(Needs needs) : _use(std::move(needs)) {}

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

  Needs _use;
  int _oldStarsCount = 0;
};

}  // namespace Features::Playfield
