#pragma once
#include "base/SharedTask.h"
#include "net/realtime/shared/Logging.h"

namespace Corvane {

class IDisposableAsync {
 public:
  virtual ~IDisposableAsync() = default;
  virtual Task<> DisposeAsync() = 0;
};

/// Disposes its target once. Every caller of DisposeAsync ends as that one disposal does.
class DisposableAsyncObject {
 public:
  DisposableAsyncObject(std::function<Task<>()> disposeTarget, std::string contextName, Logger log)
      : _disposeTarget(std::move(disposeTarget)), _contextName(std::move(contextName)), _log(std::move(log)) {}

  /// The caller keeps this object until the task has ended.
  Task<> DisposeAsync();
  void ThrowIfDisposed() const;

 private:
  std::function<Task<>()> _disposeTarget;
  std::string _contextName;
  Logger _log;
  bool _isDisposing = false;
  CompletionSource<> _disposed;
};

}  // namespace Corvane
