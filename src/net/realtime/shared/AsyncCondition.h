#pragma once
#include <deque>

#include "net/realtime/shared/Tasks.h"

namespace Corvane {

/// A switch that tasks can wait for. Waiters go on later, never inside Activate.
class AsyncCondition {
 public:
  explicit AsyncCondition(bool isActive) : _isActive(isActive) {}

  bool Active() const { return _isActive; }
  void Activate();
  void Deactivate() { _isActive = _isCancelled = false; }
  /// Ends every wait as cancelled, also those that begin before the next Deactivate.
  void Cancel();

  /// True when the condition is or becomes active in time.
  Task<bool> Activation(int timeoutMs, CancellationToken token);
  Task<> Activation(CancellationToken token = {});

 private:
  bool _isActive, _isCancelled = false;
  std::vector<CompletionSource<bool>> _waits;
};

/// Wakes one waiter for each Set. A Set without a waiter is kept for the next wait.
class AsyncAutoResetEvent {
 public:
  explicit AsyncAutoResetEvent(bool initialState = false) : _isSet(initialState) {}
  Task<> WaitAsync();
  void Set();

 private:
  bool _isSet;
  std::deque<CompletionSource<>> _waits;
};

}  // namespace Corvane
