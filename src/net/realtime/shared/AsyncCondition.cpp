#include "net/realtime/shared/AsyncCondition.h"

namespace Corvane {

void AsyncCondition::Activate() {
  _isActive = true;
  for (auto& wait : std::exchange(_waits, {})) wait.TrySetResult(true);
}

void AsyncCondition::Cancel() {
  if (std::exchange(_isActive, true)) return;
  _isCancelled = true;
  for (auto& wait : std::exchange(_waits, {})) wait.TrySetCanceled();
}

Task<bool> AsyncCondition::Activation(int timeoutMs, CancellationToken token) {
  if (_isCancelled || token.IsCancelled()) throw OperationCanceled();
  if (_isActive || timeoutMs == 0) co_return _isActive;
  std::erase_if(_waits, [](auto& wait) { return wait.IsDone(); });
  auto wait = _waits.emplace_back();
  CancellationSource timer;
  CancelAfterMs(timer, timeoutMs);
  auto passed = timer.Token().Register([wait] { wait.TrySetResult(false); });
  auto cancelled = token.Register([wait] { wait.TrySetCanceled(); });
  co_return co_await AwaitLater(wait);
}

Task<> AsyncCondition::Activation(CancellationToken token) { co_await Activation(kInfinite, std::move(token)); }

Task<> AsyncAutoResetEvent::WaitAsync() {
  if (std::exchange(_isSet, false)) return {};
  return AwaitLater(_waits.emplace_back());
}

void AsyncAutoResetEvent::Set() {
  _isSet = _waits.empty();
  if (_isSet) return;
  auto oldest = _waits.front();
  _waits.pop_front();
  oldest.TrySetResult();
}

}  // namespace Corvane
