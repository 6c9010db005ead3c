/*
 * Defines the possible answers to the question of leaving a level, and the controller that obtains
 * one from the player. The controller builds its own popup and reports the answer as its result;
 * acting on it is left to the caller.
 */
#pragma once
#include "framework/controllers/Controller.h"
#include "playfield/requests/LevelEndEvents.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/popups/StockPopup.h"

namespace Features::Playfield {

enum class QuitResult {
  Quit,         ///< leave the level at once
  TriggerQuit,  ///< end the level as lost
  ContinuePlaying,
};

/// Asks whether the player is sure.
class GeneralQuitController : public ControllerWithResult<QuestionToExitPlayfieldEvent, QuitResult> {
 public:
  GeneralQuitController(Ref<Common::IAssetProvider> assets, Ref<Common::IBackgroundCanvasViewModel> background)
      : _popup(std::make_shared<Common::StockPopup>(std::move(assets))), _background(std::move(background)) {}

 protected:
  Task<> OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken token) override;
  Task<QuitResult> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Ref<Common::StockPopup> _popup;
  Ref<Common::IBackgroundCanvasViewModel> _background;
  // Completed by a click or by cancellation, whichever comes first; one controller therefore gives
  // one answer.
  CompletionSource<QuitResult> _answer;
};

}  // namespace Features::Playfield
