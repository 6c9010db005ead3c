/*
 * Runs the popup for a failed request until there is an answer. The buttons, CloseBelow and a
 * cancellation compete for one completion source: the first to reach it decides, and later
 * attempts have no effect. OnStop hides the view when the controller stops.
 */
#include "presentation/farm/requests/ErrorPopup.h"

#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"

namespace Features::Farm {

void ErrorPopupView::Describe(Fields<ErrorPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_tryAgainButton", &ErrorPopupView::_tryAgainButton);
}

void ErrorPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_tryAgainButton, TryAgain);
}

bool ErrorPopupControllerWithResult::CloseBelow(ControllerBase& parent) {
  for (auto& child : parent.Children().Controllers()) {
    if (auto popup = std::dynamic_pointer_cast<ErrorPopupControllerWithResult>(child)) {
      // Doesn't stop the popup itself: the answer ends RunningForResult, just as the close button
      // does.
      popup->_completionSource.TrySetResult(ErrorPopupResult::Close);
      return true;
    }
  }
  return false;
}

Task<ErrorPopupResult> ErrorPopupControllerWithResult::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  if (_troubles) _troubles->Remind();
  if (Payload().IsNeedBlackBackground) co_await Children().InitAndRun(_background, _overlay->Transform(), token);
  _popupView = co_await OpenView<ErrorPopupView>(Payload().PopupKey, _overlay->Transform(), token);
  Listen(_popupView->TryAgain, [this] { _completionSource.TrySetResult(ErrorPopupResult::TryAgain); });
  Listen(_popupView->OnClose, [this] { _completionSource.TrySetResult(ErrorPopupResult::Close); });
  _popupView->Show().Forget();
  // Without this the wait below would go on after a cancellation, as it takes no token.
  auto cancelled = token.Register([answer = _completionSource] { answer.TrySetCanceled(); });
  co_return co_await _completionSource;
}

Task<> ErrorPopupControllerWithResult::OnStop(bool isForced) {
  // There is no view yet when the controller stops before OpenView has finished.
  return _popupView ? _popupView->Hide(isForced) : Task<>();
}

}  // namespace Features::Farm
