#pragma once
#include <atomic>
#include <cassert>
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/Object.h"

#ifdef TRACK_TASKS
#include <source_location>
#endif

template <class T = void>
class Task;

/// Where the failures of tasks go that nobody awaits; returns the former one. Cancellations never reach it.
using FailureHandler = std::function<void(std::exception_ptr)>;
FailureHandler SetUnobservedFailureHandler(FailureHandler handler);

namespace TaskDetail {
void ReportUnobserved(std::exception_ptr failure) noexcept;
/// Lets go of an object where a task ended: on a worker it is handed to the main thread to die there.
void ReleaseOwnerOnMainThread(Ref<const void> owner) noexcept;
inline void ReleaseOwner(Ref<const void> owner) noexcept {
  if (owner) ReleaseOwnerOnMainThread(std::move(owner));
}
void CheckOwner(bool found) noexcept;

#ifdef TRACK_TASKS
/// The test build knows every unfinished coroutine and where it waits.
struct TrackedTask {
  std::source_location At;
  TrackedTask* Next = nullptr;
  TrackedTask* Previous = nullptr;
  TrackedTask() noexcept;
  ~TrackedTask();
  TrackedTask(const TrackedTask&) = delete;
  template <class A>
  A&& await_transform(A&& awaited, std::source_location at = std::source_location::current()) noexcept {
    At = at;
    return static_cast<A&&>(awaited);
  }
};
#else
struct TrackedTask {};
#endif

template <class T>
struct Outcome {
  std::optional<T> Value;
  std::exception_ptr Failure;
  T Take() {
    if (Failure) std::rethrow_exception(std::move(Failure));
    return std::move(*Value);
  }
};
template <>
struct Outcome<void> {
  std::exception_ptr Failure;
  void Take() {
    if (Failure) std::rethrow_exception(std::move(Failure));
  }
};

template <class T>
struct Waiter {
  std::coroutine_handle<> Handle;
  Outcome<T> Result;
};

inline char kDoneMark, kDetachedMark;
inline void* const kDone = &kDoneMark;          // ended; the result waits in the frame
inline void* const kDetached = &kDetachedMark;  // nobody will ask for it

/// A task and its waiter meet at one pointer, so they may run on different threads.
template <class T>
struct PromiseBase : TrackedTask {
  std::atomic<void*> Meeting = nullptr;  // none, kDone, kDetached or the Waiter
  Outcome<T> Result;
  Ref<const void> Owner;  // the object whose operation runs

  PromiseBase() = default;
  template <class S, class... A>
  explicit PromiseBase(S& self, A&&...) {
    if constexpr (std::is_base_of_v<Object, S>) {
      Owner = self.weak_from_this().lock();
      CheckOwner(Owner != nullptr);
    }
  }

  std::suspend_never initial_suspend() noexcept { return {}; }
  void unhandled_exception() noexcept { Result.Failure = std::current_exception(); }

  struct Final {
    bool await_ready() noexcept { return false; }
    // The order matters: let go of the object, free the frame, go on with the waiter.
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> frame) noexcept {
      PromiseBase& promise = frame.promise();
      auto owner = std::move(promise.Owner);
      void* met = promise.Meeting.load(std::memory_order_acquire);
      if (!met) {  // a finished task that someone keeps must not keep its object
        ReleaseOwner(std::move(owner));
        met = promise.Meeting.exchange(kDone, std::memory_order_acq_rel);
        if (!met) return std::noop_coroutine();
      }
      if (met == kDetached) {
        if (promise.Result.Failure) ReportUnobserved(std::move(promise.Result.Failure));
        frame.destroy();
        ReleaseOwner(std::move(owner));
        return std::noop_coroutine();
      }
      auto* waiter = static_cast<Waiter<T>*>(met);
      waiter->Result = std::move(promise.Result);
      frame.destroy();
      ReleaseOwner(std::move(owner));
      return waiter->Handle;
    }
    void await_resume() noexcept {}
  };
  Final final_suspend() noexcept { return {}; }
};

template <class T>
struct Promise : PromiseBase<T> {
  using PromiseBase<T>::PromiseBase;
  Task<T> get_return_object() noexcept;
  template <class U = T>
  void return_value(U&& value) {
    this->Result.Value.emplace(std::forward<U>(value));
  }
};
template <>
struct Promise<void> : PromiseBase<void> {
  using PromiseBase<void>::PromiseBase;
  Task<void> get_return_object() noexcept;
  void return_void() noexcept {}
};
}  // namespace TaskDetail

/// Work that may wait. A call runs at once, up to its first real wait. The running task keeps the object alive whose
/// operation it is (or the first argument, when that is a reference to an Object). Dropped, it runs on; its failure
/// then goes to the unobserved-failure handler.
template <class T>
class [[nodiscard]] Task {
 public:
  using promise_type = TaskDetail::Promise<T>;
  /// Nothing to wait for. Awaited it ends at once: return {} in an operation that has nothing to do.
  Task() noexcept = default;
  explicit Task(std::coroutine_handle<promise_type> frame) noexcept : _frame(frame) {}
  Task(Task&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    Task old(std::move(*this));
    _frame = std::exchange(other._frame, nullptr);
    return *this;
  }
  ~Task() { Forget(); }

  bool IsDone() const {
    return !_frame || _frame.promise().Meeting.load(std::memory_order_acquire) == TaskDetail::kDone;
  }

  /// Says that nobody waits for it.
  void Forget() noexcept {
    auto frame = std::exchange(_frame, nullptr);
    if (!frame || !frame.promise().Meeting.exchange(TaskDetail::kDetached, std::memory_order_acq_rel)) return;
    if (frame.promise().Result.Failure) TaskDetail::ReportUnobserved(std::move(frame.promise().Result.Failure));
    frame.destroy();
  }

  auto operator co_await() && noexcept {
    assert((_frame || std::is_void_v<T>) && "a task is awaited once");
    struct Awaiter : TaskDetail::Waiter<T> {
      std::coroutine_handle<promise_type> Frame;
      explicit Awaiter(std::coroutine_handle<promise_type> frame) : Frame(frame) {}
      bool await_ready() noexcept {
        return !Frame || Frame.promise().Meeting.load(std::memory_order_acquire) == TaskDetail::kDone;
      }
      bool await_suspend(std::coroutine_handle<> waiting) noexcept {
        this->Handle = waiting;
        auto frame = std::exchange(Frame, nullptr);  // first: another thread may resume us inside the exchange
        void* none = nullptr;
        auto* me = static_cast<TaskDetail::Waiter<T>*>(this);
        if (frame.promise().Meeting.compare_exchange_strong(none, me, std::memory_order_acq_rel)) return true;
        Frame = frame;  // it has just ended
        return false;
      }
      T await_resume() {
        if (Frame) {
          this->Result = std::move(Frame.promise().Result);
          std::exchange(Frame, nullptr).destroy();
        }
        return this->Result.Take();
      }
    };
    return Awaiter(std::exchange(_frame, nullptr));
  }

 private:
  std::coroutine_handle<promise_type> _frame;  // none: nothing to wait for, or somebody awaits it
};

template <class T>
Task<T> TaskDetail::Promise<T>::get_return_object() noexcept {
  return Task<T>(std::coroutine_handle<Promise>::from_promise(*this));
}
inline Task<void> TaskDetail::Promise<void>::get_return_object() noexcept {
  return Task<void>(std::coroutine_handle<Promise>::from_promise(*this));
}

/// How many coroutines have not ended, and where they wait. The test build counts; elsewhere the list is empty.
std::vector<std::string> UnfinishedTasks();
