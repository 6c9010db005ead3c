#pragma once
#include <deque>
#include <mutex>
#include <optional>
#include <vector>

#include "base/Cancellation.h"
#include "base/Signal.h"
#include "base/Task.h"

/// A queue without limit between tasks on any threads. Copies are the same channel.
template <class T>
class Channel {
 public:
  /// False once the channel is closed.
  bool TryWrite(T item) const {
    std::lock_guard hold(_state->Lock);
    if (_state->Closed) return false;
    _state->Items.push_back(std::move(item));
    _state->Wake();
    return true;
  }
  /// What is in it can still be read; then reading ends, or throws the failure.
  bool TryClose(std::exception_ptr failure = nullptr) const {
    std::lock_guard hold(_state->Lock);
    if (std::exchange(_state->Closed, true)) return false;
    _state->Failure = std::move(failure);
    _state->Wake();
    return true;
  }

  std::optional<T> TryRead() const {
    std::lock_guard hold(_state->Lock);
    if (_state->Items.empty()) return {};
    std::optional<T> item(std::move(_state->Items.front()));
    _state->Items.pop_front();
    return item;
  }
  /// The next item; none when the channel is closed and empty.
  Task<std::optional<T>> Read(CancellationToken token = {}) const { return Read(_state, std::move(token)); }

 private:
  struct State {
    std::mutex Lock;
    std::deque<T> Items;
    std::vector<Ref<Signal>> Waiting;
    bool Closed = false;
    std::exception_ptr Failure;
    void Wake() {
      for (auto& reader : std::exchange(Waiting, {})) reader->Set(true);
    }
  };

  static Task<std::optional<T>> Read(Ref<State> state, CancellationToken token) {
    while (true) {
      token.ThrowIfCancelled();
      auto changed = std::make_shared<Signal>();
      {
        std::lock_guard hold(state->Lock);
        if (!state->Items.empty()) {
          std::optional<T> item(std::move(state->Items.front()));
          state->Items.pop_front();
          co_return item;
        }
        if (state->Failure) std::rethrow_exception(state->Failure);
        if (state->Closed) co_return std::nullopt;
        state->Waiting.push_back(changed);
      }
      auto cancelled = token.Register([changed] { changed->Set(false); });
      co_await *changed;
    }
  }

  Ref<State> _state = std::make_shared<State>();
};
