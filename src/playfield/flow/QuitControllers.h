#pragma once
#include "assets/provider/IAssetProvider.h"
#include "framework/controllers/Controller.h"
#include "playfield/requests/LevelEndEvents.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/background/PopupBackgrounds.h"

namespace Features::Playfield {
namespace Views {
class PlayfieldQuestionView;
}

enum class QuitResult {
  Quit,         ///< leave the level at once
  TriggerQuit,  ///< end the level as lost
  ContinuePlaying,
};

/// Asks whether the player is sure. What the question says is at stake isn't shown yet.
class GeneralQuitController : public ControllerWithResult<QuestionToExitPlayfieldEvent, QuitResult> {
 public:
  static constexpr auto AreYouSurePopupName = "AreYouSurePopup";

  GeneralQuitController(Ref<Common::IAssetProvider> assets, Ref<Common::IBackgroundCanvasViewModel> canvas,
                        Ref<Common::IPopupBackgroundViewProvider> background)
      : _assets(std::move(assets)), _canvas(std::move(canvas)), _background(std::move(background)) {}

 protected:
  Task<> OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken token) override;
  Task<QuitResult> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Task<> HideAndDispose(bool isForced);

  Ref<Common::IAssetProvider> _assets;
  Ref<Common::IBackgroundCanvasViewModel> _canvas;
  Ref<Common::IPopupBackgroundViewProvider> _background;
  Ref<Views::PlayfieldQuestionView> _view;
  Ref<IDisposable> _backgroundUse;
  CompletionSource<QuitResult> _answer;
};

}  // namespace Features::Playfield
