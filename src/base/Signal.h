#pragma once
#include <atomic>
#include <coroutine>

/// One coroutine waits for one answer, which may come from any thread. It goes on where it was, on the main thread or
/// on a worker, and from a queue: never inside the call that answers.
class Signal {
 public:
  /// The first answer wins; false for the others.
  bool Set(bool answer);

  bool await_ready() const { return _waiting.load(std::memory_order_acquire) == &kAnswered; }
  bool await_suspend(std::coroutine_handle<> waiting);
  bool await_resume() const { return _answer.load(std::memory_order_acquire) == Answer::Yes; }

 private:
  enum class Answer { None, Yes, No };
  static inline char kAnswered;
  std::atomic<Answer> _answer = Answer::None;
  std::atomic<void*> _waiting = nullptr;  // none, the waiter's frame or kAnswered
  bool _onMainThread = false;
};
