/*
 * Runs a popup over its own background: both are prepared first, then the background comes, then
 * the popup, and a button or the close press ends the wait.
 */
#include "presentation/windows/popups/GenericPopupController.h"

#include "framework/controllers/RunController.h"
#include "presentation/windows/background/BackgroundControllers.h"

namespace Common {

// Presses button 0 of the first popup directly below the parent. A popup that is not in its
// running state is left alone but still counts as found.
bool GenericPopupController::PressBelow(ControllerBase& parent) {
  for (auto& child : parent.Children().Controllers()) {
    auto popup = std::dynamic_pointer_cast<GenericPopupController>(child);
    if (!popup) continue;
    if (popup->CurrentState() == ControllerState::Running) popup->_popup->View().PressButton(0);
    return true;
  }
  return false;
}

Task<> GenericPopupController::OnInitialize(GenericPopupRequest request, CancellationToken token) {
  _background = Children().Create(_backgroundControllerFactory, "");
  co_await _background->Initialize(request.ParentTransform, token);
  if (request.HasToShowCloseButton) {
    Subscriptions().Attach(_popup->CloseClicked.Subscribe([closed = _closed] { closed.Cancel(); }));
  }
  co_await _popup->Open(std::move(request), token);
}

Task<> GenericPopupController::Running(CancellationToken token) {
  token = GetLinkedToken(std::move(token), _closed.Token());
  co_await _background->Execute(token);
  co_await _popup->View().Show();
  co_await _popup->View().WaitForButton(0, token);
  // Not awaited, so the background can leave while OnStop closes the popup.
  TryStop(_background).Forget();
}

Task<> GenericPopupController::OnStop(bool) { return _popup->Close(false); }

}  // namespace Common
