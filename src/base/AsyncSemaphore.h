#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"

/// Lets so many in at once; the others wait in the order in which they came. For any thread.
class AsyncSemaphore {
  struct State;

 public:
  /// A place inside, given back when it goes.
  class [[nodiscard]] Place {
   public:
    Place() = default;
    explicit Place(Ref<State> of) : _of(std::move(of)) {}
    Place(Place&&) = default;
    Place& operator=(Place&& other) noexcept {
      std::swap(_of, other._of);
      return *this;
    }
    ~Place();

   private:
    Ref<State> _of;
  };

  explicit AsyncSemaphore(int places = 1);
  /// auto place = co_await semaphore.Enter(token);
  Task<Place> Enter(CancellationToken token = {}) const { return Enter(_state, std::move(token)); }

 private:
  static Task<Place> Enter(Ref<State> state, CancellationToken token);
  Ref<State> _state;
};
