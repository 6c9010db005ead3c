#pragma once
#include "base/WallClock.h"
#include "net/realtime/shared/Tasks.h"

namespace Messaging {

/// The way onto the messaging thread, which is the frame loop's: the library's waits run on that loop's clocks. Work
/// runs in the order in which it came, and its failure is only logged.
class MessagingSynchronizationContext : public Object {
 public:
  /// From any thread: runs at the start of the next frame, unless the context is closed by then.
  void Post(std::function<void()> callback);
  /// From any thread: returns when the work has run. Fails with ObjectDisposed once the context is closed.
  void Send(std::function<void()> callback);
  /// Drops the work that waits. These two are for the messaging thread.
  void Close();
  bool IsClosed() const { return _isClosed; }

 private:
  struct Work;
  void Enqueue(Ref<Work> work);
  void ExecuteWork();

  std::mutex _lock;
  std::vector<Ref<Work>> _queue;
  bool _isClosed = false;
};

class MessagingTaskRunner : public Object {
 public:
  /// From any thread: runs the function on the messaging thread, and ends as its task does. On that thread it begins at
  /// once, so that a pause has begun before the frames stop.
  Task<> RunAsync(std::function<Task<>()> function, CancellationToken token = {});
  void Dispose() { _context->Close(); }
  MessagingSynchronizationContext& Context() const { return *_context; }

 private:
  Ref<MessagingSynchronizationContext> _context = std::make_shared<MessagingSynchronizationContext>();
};

class IDelayExecutor {
 public:
  virtual ~IDelayExecutor() = default;
  virtual Task<> Delay(int delayMs, CancellationToken token) = 0;
};
class TaskDelayExecutor : public IDelayExecutor {
 public:
  Task<> Delay(int delayMs, CancellationToken token) override { return Corvane::DelayMs(delayMs, std::move(token)); }
};

using Moment = IWallClock::Moment;
using TimeSpan = Moment::duration;
inline int MillisecondsOf(TimeSpan time) { return int(duration_cast<std::chrono::milliseconds>(time).count()); }

}  // namespace Messaging
