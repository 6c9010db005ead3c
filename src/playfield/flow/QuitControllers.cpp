/*
 * Shows a popup with two choices and turns the tap into a QuitResult. OnInitialize makes the view
 * and connects its buttons to TakeAnswer, which completes the _answer that RunningForResult waits
 * for. Hiding starts from OnStop or OnDispose, whichever comes first.
 */
#include "playfield/flow/QuitControllers.h"

#include "playfield/views/PlayfieldQuestionView.h"

namespace Features::Playfield {

Task<> QuitControllerBase::OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken token) {
  _question = std::move(question);
  Resources().Attach(_base.Assets);
  auto popup = co_await _base.Assets->LoadAsync<Views::PlayfieldQuestionView>(AreYouSurePopupName(), token);
  _view = Self(&popup.MakeUnder(*PrefabParentTransform()));
  auto background = co_await _base.Background->GetBackground(_view->BackgroundContainer(), token);
  _backgroundUse = background.Use;
  background.View->SetCloseButtonBackgroundVisible(false);
  Listen(_view->QuitAccepted, [this] { TakeAnswer(true); });
  Listen(_view->QuitRefused, [this] { TakeAnswer(false); });
  OnSetupQuitPopupView(token).Forget();
}

void QuitControllerBase::TakeAnswer(bool isAccepted) {
  if (_answer.IsDone()) return;
  OnAnswered(isAccepted);
  // Accepting gives TriggerQuit if the question ends the level and Quit if not; refusing gives
  // ContinuePlaying in both cases.
  auto accepted = _question.EndsLevel() ? QuitResult::TriggerQuit : QuitResult::Quit;
  _answer.TrySetResult(isAccepted ? accepted : QuitResult::ContinuePlaying);
}

Task<QuitResult> QuitControllerBase::RunningForResult(CancellationToken token) {
  auto cancelled = token.Register([answer = _answer] { answer.TrySetCanceled(); });
  _view->Show().Forget();
  co_return co_await _answer;
}

Task<> QuitControllerBase::OnStop(bool isForced) {
  HideAndDispose(isForced).Forget();  // play goes on meanwhile
  return {};
}

/// A question that never ran has no stop to end its popup.
void QuitControllerBase::OnDispose() { HideAndDispose(true).Forget(); }

Task<> QuitControllerBase::HideAndDispose(bool isForced) {
  // There is no view if initialization stopped early, and the flag keeps OnDispose from hiding
  // again after OnStop.
  if (!_view || std::exchange(_isHiding, true)) co_return;
  OnStartHideQuitPopupView();
  co_await _view->Hide(isForced);
  // Released after the hiding, so the background stays behind the popup until it has gone.
  if (auto use = std::exchange(_backgroundUse, nullptr)) use->Dispose();
  if (auto node = _view->OwnerLink()) node->Destroy();
  OnFinishHideQuitPopupView();
}

}  // namespace Features::Playfield
