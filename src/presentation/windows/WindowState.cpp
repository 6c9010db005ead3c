/*
 * Runs the life of a window state: show the window, wait for an answer, hide it. Showing and taps
 * pass through Guarded, which turns a failure into an answer, so that the flow isn't left waiting.
 * _isBusy and _isHiding decide whether a tap still counts.
 */
#include "presentation/windows/WindowState.h"

#include "base/RaisedFlag.h"

namespace Common {

Task<> AnyWindowState::OnShow(CancellationToken) { return _window ? _window->Show() : Task<>(); }

Task<> AnyWindowState::OnClose() {
  GiveAnswer(StateMachineTools::GoBack());
  return {};
}

Task<StackInstruction> AnyWindowState::ShowAndWait(CancellationToken token) {
  auto keep = Self(&AsController());
  // A state that got its answer while opening never shows its window.
  if (!OwnAnswer().IsDone()) co_await Guarded([this, token] { return OnShow(token); });
  co_return co_await WaitForAnswer(OwnAnswer(), std::move(token));
}

Task<> AnyWindowState::Guarded(std::function<Task<>()> work) {
  auto controller = Self(&AsController());
  try {
    co_await work();
  } catch (const OperationCanceled&) {
    // Cancellation is no failure: it goes on to the caller unlogged.
    throw;
  } catch (...) {
    if (controller->GetCancellationToken().IsCancelled()) {  // what the work still needed has ended with the state
      controller->Logger().Warning("The window of '" + controller->FullName() + "' ended", std::current_exception());
      throw OperationCanceled();
    }
    controller->Logger().Error("The window of '" + controller->FullName() + "' failed", std::current_exception());
    controller->BubbleEvent(ControllerFailedEvent(*controller));  // the controllers above may depend on it
    // An answer given before the failure stands.
    if (!OwnAnswer().IsDone()) GiveAnswer(AfterFailure());
  }
}

Task<> AnyWindowState::HandleTap(std::function<Task<>()> handler) {
  if (_isBusy || _isHiding || OwnAnswer().IsDone()) co_return;
  auto keep = Self(&AsController());
  RaisedFlag busy(_isBusy);
  co_await Guarded(std::move(handler));
}

void AnyWindowState::HandleClose() {
  HandleTap([this] { return OnClose(); }).Forget();
}

Task<> AnyWindowState::CompleteWhenHidden(StackInstruction answer) {
  // Raising _isHiding first makes later taps and a second call do nothing, and keeps HideWindow
  // from hiding again when the state stops.
  if (OwnAnswer().IsDone() || std::exchange(_isHiding, true)) co_return;
  auto keep = Self(&AsController());
  if (_window) co_await _window->Hide();
  GiveAnswer(std::move(answer));
}

void AnyWindowState::HideWindow(bool isForced) {
  if (!std::exchange(_isHiding, true) && _window) _window->Hide(isForced).Forget();
}

}  // namespace Common
