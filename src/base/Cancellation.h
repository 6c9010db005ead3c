#pragma once
#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "base/Errors.h"
#include "base/Object.h"

class CancellationState;
enum class Clock;

/// Takes its callback back when it goes. Afterwards the callback neither runs nor will run.
class [[nodiscard]] CancellationRegistration {
 public:
  CancellationRegistration() = default;
  CancellationRegistration(Weak<CancellationState> state, unsigned id) : _state(std::move(state)), _id(id) {}
  CancellationRegistration(CancellationRegistration&& other) noexcept
      : _state(std::move(other._state)), _id(std::exchange(other._id, 0)) {}
  CancellationRegistration& operator=(CancellationRegistration&& other) noexcept {
    std::swap(_state, other._state);
    std::swap(_id, other._id);
    return *this;
  }
  ~CancellationRegistration();

 private:
  Weak<CancellationState> _state;
  unsigned _id = 0;
};

/// What a source and its tokens share.
class CancellationState : public std::enable_shared_from_this<CancellationState> {
 public:
  void Cancel();
  bool IsCancelled() const { return _cancelled.load(std::memory_order_acquire); }
  CancellationRegistration Register(std::function<void()> callback);
  void Remove(unsigned id);
  /// Cancelled together with the given one.
  void Follow(CancellationState& leader);

 private:
  std::atomic<bool> _cancelled = false;
  std::mutex _lock;
  std::map<unsigned, std::function<void()>> _callbacks;  // in the order in which they came
  unsigned _next = 1;
  std::atomic<unsigned> _calling = 0;  // the callback that runs now, on _caller
  std::atomic<std::thread::id> _caller;
  std::vector<CancellationRegistration> _leaders;
};

/// Tells work that it is no longer wanted. The default token never will.
class CancellationToken {
 public:
  CancellationToken() = default;
  explicit CancellationToken(Ref<CancellationState> state) : _state(std::move(state)) {}
  /// False only for the default token.
  bool CanBeCancelled() const { return _state != nullptr; }
  bool IsCancelled() const { return _state && _state->IsCancelled(); }
  void ThrowIfCancelled() const {
    if (IsCancelled()) throw OperationCanceled();
  }
  /// The callback runs inside Cancel, or at once if that was before.
  CancellationRegistration Register(std::function<void()> callback) const {
    return _state ? _state->Register(std::move(callback)) : CancellationRegistration();
  }
  bool operator==(const CancellationToken&) const = default;

 private:
  friend class CancellationSource;
  Ref<CancellationState> _state;
};

class CancellationSource {
 public:
  CancellationSource() : _state(std::make_shared<CancellationState>()) {}
  /// Cancelled on its own or with any of these.
  static CancellationSource Linked(std::initializer_list<CancellationToken> tokens);

  void Cancel() const {
    auto keep = _state;  // a callback may end the source
    keep->Cancel();
  }
  bool IsCancelled() const { return _state->IsCancelled(); }
  CancellationToken Token() const { return CancellationToken(_state); }

 private:
  friend void CancelAfter(const CancellationSource& source, double seconds, Clock clock);
  Ref<CancellationState> _state;
};

/// A token that is cancelled with either.
CancellationToken GetLinkedToken(CancellationToken a, CancellationToken b);
