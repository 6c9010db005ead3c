#include "net/realtime/shared/DisposableAsyncObject.h"

namespace Corvane {

Task<> DisposableAsyncObject::DisposeAsync() {
  _log.Debug("Start Dispose Async");
  if (!std::exchange(_isDisposing, true)) {
    _log.Debug("Disposing...");
    try {
      co_await _disposeTarget();
      _log.Debug("Finish Dispose Async");
      _disposed.TrySetResult();
    } catch (...) {
      _disposed.TrySetException(std::current_exception());
    }
  }
  _log.Debug("Return Dispose TCS");
  co_await _disposed;
}

void DisposableAsyncObject::ThrowIfDisposed() const {
  if (_isDisposing) throw ObjectDisposed(_contextName);
}

}  // namespace Corvane
