#pragma once
#include <optional>
#include <vector>

#include "base/Cancellation.h"
#include "base/Task.h"

/// A result that somebody gives by hand. The first completion wins, later ones are refused. Any number may wait; they
/// go on inside the completion, in their order, and may end the object that completes it. A failure that nobody awaited
/// reaches the unobserved-failure handler. Main thread only.
template <class T = Unit>
class CompletionSource {
  struct State {
    std::optional<T> Value;
    std::exception_ptr Failure;
    std::vector<std::coroutine_handle<>> Waiting;
    bool Observed = false;
    ~State() {
      if (Failure && !Observed) TaskDetail::ReportUnobserved(std::move(Failure));
    }
  };

 public:
  bool IsDone() const { return _state->Value || _state->Failure; }

  bool TrySetResult(T value = {}) const {
    if (IsDone()) return false;
    _state->Value.emplace(std::move(value));
    return Wake(_state);
  }
  bool TrySetException(std::exception_ptr failure) const {
    if (IsDone()) return false;
    _state->Failure = std::move(failure);
    return Wake(_state);
  }
  bool TrySetCanceled() const { return TrySetException(std::make_exception_ptr(OperationCanceled())); }

  auto operator co_await() const {
    struct Awaiter {
      Ref<State> Of;
      bool await_ready() const { return Of->Value || Of->Failure; }
      void await_suspend(std::coroutine_handle<> waiting) const { Of->Waiting.push_back(waiting); }
      T await_resume() const {
        Of->Observed = true;
        if (Of->Failure) std::rethrow_exception(Of->Failure);
        return *Of->Value;
      }
    };
    return Awaiter{_state};
  }

 private:
  static bool Wake(Ref<State> state) {
    for (auto waiting : std::exchange(state->Waiting, {})) waiting.resume();
    return true;
  }
  Ref<State> _state = std::make_shared<State>();
};
