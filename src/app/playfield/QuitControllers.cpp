/*
 * Puts the question in a popup and turns the click into a QuitResult. The handlers are subscribed
 * before the popup opens, and all of them write to one completion source, which RunningForResult
 * awaits.
 */
#include "app/playfield/QuitControllers.h"

#include "common/localization/Localization.h"

namespace Features::Playfield {

Task<> GeneralQuitController::OnInitialize(QuestionToExitPlayfieldEvent, CancellationToken token) {
  using Common::GetTranslation;
  // The index follows the button list below: 0 is Quit, 1 is Play. Only the first answer counts;
  // TrySetResult ignores later ones.
  Subscriptions().Attach(_popup->ButtonClicked.Subscribe(
      this, [this](int index) { _answer.TrySetResult(index == 0 ? QuitResult::Quit : QuitResult::ContinuePlaying); }));
  Subscriptions().Attach(
      _popup->CloseClicked.Subscribe(this, [this] { _answer.TrySetResult(QuitResult::ContinuePlaying); }));
  co_await _popup->Open(
      {_background->BackgroundCanvasTransform(),
       GetTranslation("MenuPlayfieldPopup/Title", "Playfield"),
       GetTranslation("MenuPlayfieldPopup/Description", "Playfield"),
       {{.TextKey = {"MenuPlayfieldPopup/Quit", "Playfield"}}, {.TextKey = {"MenuPlayfieldPopup/Play", "Playfield"}}},
       Common::PopupClosing::CloseButtonAndBackdrop},
      std::move(token));
}

Task<QuitResult> GeneralQuitController::RunningForResult(CancellationToken token) {
  // Without this, a cancelled token would leave the await below waiting for a click.
  auto cancelled = token.Register([answer = _answer] { answer.TrySetCanceled(); });
  co_await _popup->View().Show();
  co_return co_await _answer;
}

Task<> GeneralQuitController::OnStop(bool isForced) {
  _popup->Close(isForced).Forget();
  return {};
}

}  // namespace Features::Playfield
