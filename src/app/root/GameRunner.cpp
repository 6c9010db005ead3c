/*
 * Quitting cancels the token first, then kills the root by force; the subscription is dropped so
 * this happens once.
 */
#include "app/root/GameRunner.h"

#include "framework/controllers/RunController.h"

namespace Common {

Task<> GameRunner::Initialize() {
  _quitting = _activityMonitor->OnQuit.Subscribe(this, &GameRunner::OnQuit);
  co_await _root->Initialize({}, _cts.Token());
  co_await _root->Execute(_cts.Token());
}

Task<> GameRunner::OnQuit() {
  _quitting.Dispose();
  _cts.Cancel();
  return Kill(_root, true);
}

}  // namespace Common
