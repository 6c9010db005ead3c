#include "playfield/flow/QuitControllers.h"

#include "playfield/views/PlayfieldQuestionView.h"

namespace Features::Playfield {

Task<> GeneralQuitController::OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken token) {
  Resources().Attach(_assets);
  auto popup = co_await _assets->LoadAsync<Views::PlayfieldQuestionView>(AreYouSurePopupName, token);
  _view = Self(&popup.MakeUnder(_canvas->BackgroundCanvasTransform()));
  auto background = co_await _background->GetBackground(_view->BackgroundContainer(), token);
  _backgroundUse = background.Use;
  background.View->SetCloseButtonBackgroundVisible(false);
  auto accepted = question.EndsLevel() ? QuitResult::TriggerQuit : QuitResult::Quit;
  Subscriptions().Attach(_view->QuitAccepted.Subscribe(this, [this, accepted] { _answer.TrySetResult(accepted); }));
  Subscriptions().Attach(
      _view->QuitRefused.Subscribe(this, [this] { _answer.TrySetResult(QuitResult::ContinuePlaying); }));
}

Task<QuitResult> GeneralQuitController::RunningForResult(CancellationToken token) {
  auto cancelled = token.Register([answer = _answer] { answer.TrySetCanceled(); });
  _view->Show().Forget();
  co_return co_await _answer;
}

Task<> GeneralQuitController::OnStop(bool isForced) {
  HideAndDispose(isForced).Forget();  // play goes on meanwhile
  return {};
}

Task<> GeneralQuitController::HideAndDispose(bool isForced) {
  if (!_view) co_return;
  co_await _view->Hide(isForced);
  if (_backgroundUse) _backgroundUse->Dispose();
  if (auto node = _view->OwnerLink()) node->Destroy();
}

}  // namespace Features::Playfield
