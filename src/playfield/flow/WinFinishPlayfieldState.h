#pragma once
#include "common/finance/FinanceAnalytics.h"
#include "framework/states/StoredResources.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/flow/LevelResultParts.h"
#include "playfield/requests/IPlayfieldExitStates.h"
#include "playfield/views/finish/WinWindow.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {

/// Shows the stars of a won level, which is in the player's record by now, and asks how to go on.
class WinFinishPlayfieldState
    : public Common::WindowState<Views::FinishLevel::FinishLevelWithWinView, FinishPlayfieldEvent>,
      public KeepResourcesAttribute<ContextType::Playfield> {
 public:
  static constexpr int ReplayButtonOpenLevel = 5;  ///< earlier levels only offer the next one

  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Data::StartLevelConfig> Start;
    Ref<Common::CropArrayIndex> LevelIndex;
    Ref<Common::IFinanceAnalytics> FinanceAnalytics;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<IPlayfieldExitStates> ExitStates;
    Factory<Finish::FinishLevelStatsViewController> Stats;
    Joined<LevelResultParts> Parts;
    Ref<Finish::FinishLevelEndBehaviour> EndBehaviour;
  };
  explicit WinFinishPlayfieldState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken) override { return {}; }  // the window is made when it is shown
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }  // only its buttons lead on
  StackInstruction AfterFailure() override;

 private:
  Task<> RunWonPopup(CancellationToken token);
  bool IsOnlyNextButton() const;
  Task<> OnNextButtonClick();
  Task<> OnReplayButtonClick();

  Needs _use;
  int _oldStarsCount = 0;
};

}  // namespace Features::Playfield
