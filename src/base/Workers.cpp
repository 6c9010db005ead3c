/*
 * Resumes coroutines on a pool of threads that is made on first use. Run queues a handle and wakes
 * one thread; Work takes handles in the order they came. One mutex guards the queue, the count of
 * running work and the ending flag, but is not held while work runs.
 */
#include "base/Workers.h"

#include <pthread.h>

#include <condition_variable>
#include <deque>
#include <thread>

namespace {
class Pool {
 public:
  Pool() {
    // Gives 2 to 8 threads: 8 cores make 7, and an unknown number, reported as 0, makes 2.
    const unsigned count =
        std::clamp(std::thread::hardware_concurrency(), 3u, 9u) - 1;  // one core is the main thread's
    for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this] { Work(); });
  }
  ~Pool() {
    {
      std::lock_guard hold(_lock);
      _ending = true;
    }
    _came.notify_all();
    for (auto& thread : _threads) thread.join();
  }

  void Run(std::coroutine_handle<> work) {
    {
      std::lock_guard hold(_lock);
      _queue.push_back(work);
    }
    _came.notify_one();
  }

  void SetPriority(Workers::Priority priority) {
    const sched_param none{};
    for (auto& thread : _threads) {
      pthread_setschedparam(thread.native_handle(), priority == Workers::Priority::Normal ? SCHED_OTHER : SCHED_BATCH,
                            &none);
    }
  }

  // Must not be called from a worker: the work that calls it counts as running, so the wait would
  // never end.
  void WaitUntilIdle() {
    std::unique_lock hold(_lock);
    _idle.wait(hold, [this] { return _queue.empty() && !_running; });
  }

 private:
  void Work() {
    for (std::unique_lock hold(_lock);;) {
      _came.wait(hold, [this] { return _ending || !_queue.empty(); });
      // The queue can be empty here only when the pool is ending. Work still queued at that time
      // is run first.
      if (_queue.empty()) return;
      auto work = _queue.front();
      _queue.pop_front();
      // Counted before the lock is let go, so that WaitUntilIdle can't see an empty queue and miss
      // the work just taken.
      ++_running;
      // The work may call Run, which takes the same lock.
      hold.unlock();
      work.resume();
      hold.lock();
      if (!--_running && _queue.empty()) _idle.notify_all();
    }
  }

  std::mutex _lock;
  std::condition_variable _came, _idle;
  std::deque<std::coroutine_handle<>> _queue;
  int _running = 0;
  bool _ending = false;
  std::vector<std::thread> _threads;
};

std::atomic<bool> gStarted = false;

Pool& ThePool() {
  static Pool pool;
  gStarted = true;
  return pool;
}
}  // namespace

void Workers::Run(std::coroutine_handle<> work) { ThePool().Run(work); }

void Workers::WaitUntilIdle() {
  // Without the flag, waiting would start the threads only to find them idle.
  if (gStarted) ThePool().WaitUntilIdle();
}

void Workers::SetPriority(Priority priority) { ThePool().SetPriority(priority); }
