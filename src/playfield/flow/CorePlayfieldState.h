/*
 * Declares the state that holds the level while it is played: it listens to the canvas, the meters
 * and controller events, and its result names the state to go to next. Its dependencies come in
 * through Needs, where the ways out are factories and the end of the level is a table of steps.
 */
#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/states/ICoreState.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelEndSteps.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::Playfield {
// Declared without their headers, as just the factories below name them; the source file includes
// the full types.
class PlayfieldMenuState;
class QuestionToExitFromPlayfieldState;

/// Runs while the player plays.
class CorePlayfieldState : public State<>, public Common::ICoreState {
 public:
  struct Needs {
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Factory<PlayfieldMenuState> Menu;
    Factory<QuestionToExitFromPlayfieldState> Question;
    Factory<Common::GenericPopupState> Popup;
    Factory<Common::StoreRootState> Store;
    Joined<LevelEndSteps> EndSteps;
    Many<ILevelListener> Listeners;
  };
  explicit CorePlayfieldState(Needs needs) : _use(std::move(needs)) {}
  void OnBackKeyPressed() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void OnFinishPlayfieldRequestAction();
  void OpenMenu();
  void OnCreditsClicked();
  void OnStreakMeterClick();
  void OpenQuitLevelMenu();
  bool IsFirstLevelCompleted() const;
  // Read anew on each call, for the popup, the store and the menu to hang under.
  Engine::Link<Engine::Node> PopupParent() const { return _use.Background->BackgroundCanvasTransform(); }

  Needs _use;
};

}  // namespace Features::Playfield
