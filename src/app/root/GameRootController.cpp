/*
 * Repeats one cycle: create a session, initialize it as part of loading, run it, and begin again
 * if a restart was requested. RunSession and Reload run interleaved and communicate through
 * _reloadRequested.
 */
#include "app/root/GameRootController.h"

#include "framework/controllers/ControllerLoop.h"
#include "framework/controllers/RunController.h"

namespace Common {

Task<> GameRootController::Running(CancellationToken token) {
  co_await RootController::Running(token);
  auto layer = co_await _use.Views->GetViewContextAsync(Wendmoor::Tarnu::UILibrary::ViewContextPriority::UI, token);
  if (layer) Resources().Attach(layer);
  // The condition is always true, so the loop ends through its own source or the controller's end.
  co_await LoopAsync(
      *this, [] { return true; }, [this, token](CancellationSource loop) { return RunSession(loop, token); });
}

Task<> GameRootController::RunSession(CancellationSource loop, CancellationToken token) {
  _session = Children().Create(_use.Session);
  _loading = Children().Create(_use.Loading);
  _reloadRequested = false;
  // A local copy, as the member points to another session after a restart.
  auto session = _session;
  co_await _loading->Initialize({_use.Pipeline, [session, token] { return session->Initialize({}, token); }}, token);
  co_await _loading->Execute(token);
  if (_reloadRequested || token.IsCancelled()) co_return;  // both are killed already
  co_await Kill(_loading);
  co_await _session->Execute(token);
  co_await WaitUntil(
      [session, token] { return token.IsCancelled() || session->CurrentState() != ControllerState::Running; });
  // A session that ended without a restart request ends the loop too.
  if (!_reloadRequested) loop.Cancel();
}

void GameRootController::UnhandledEvent(const ControllerEvent& event) {
  if (event.As<RestartGameRequest>()) Reload().Forget();
}

Task<> GameRootController::Reload() {
  // Set before the kills, since they can wake RunSession, which then reads the flag.
  _reloadRequested = true;
  _use.Saves->RequestSave(true);  // the next session reads all records anew
  co_await Kill(_loading, true);
  co_await Kill(_session, true);
}

}  // namespace Common
