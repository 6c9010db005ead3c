#include "net/realtime/messaging/MessagingTaskRunner.h"

#include <future>

#include "net/realtime/messaging/IMessagingClient.h"

namespace Messaging {

struct MessagingSynchronizationContext::Work {
  std::function<void()> Callback;
  std::promise<bool> HasRun = {};

  void Run() {
    try {
      Callback();
    } catch (...) {
      GetLogger("MessagingSynchronizationContext")
          .Error(std::current_exception(), "Exception in delegate callback invocation");
    }
    HasRun.set_value(true);
  }
};

void MessagingSynchronizationContext::Post(std::function<void()> callback) {
  Enqueue(std::make_shared<Work>(std::move(callback)));
}

void MessagingSynchronizationContext::Send(std::function<void()> callback) {
  auto work = std::make_shared<Work>(std::move(callback));
  auto hasRun = work->HasRun.get_future();
  if (FrameLoop::IsMainThread() && !_isClosed) return work->Run();
  Enqueue(work);
  if (!hasRun.get()) throw ObjectDisposed("MessagingSynchronizationContext");
}

void MessagingSynchronizationContext::Close() {
  std::lock_guard hold(_lock);
  _isClosed = true;
  for (auto& work : std::exchange(_queue, {})) work->HasRun.set_value(false);
}

void MessagingSynchronizationContext::Enqueue(Ref<Work> work) {
  std::lock_guard hold(_lock);
  if (_isClosed) return work->HasRun.set_value(false);
  _queue.push_back(std::move(work));
  FrameLoop::Main().Post([self = Self(this)] { self->ExecuteWork(); });
}

void MessagingSynchronizationContext::ExecuteWork() {
  std::unique_lock hold(_lock);
  if (_queue.empty()) return;
  auto oldest = _queue.front();
  _queue.erase(_queue.begin());
  hold.unlock();
  oldest->Run();
}

Task<> MessagingTaskRunner::RunAsync(std::function<Task<>()> function, CancellationToken token) {
  co_await ToMainThread();
  token.ThrowIfCancelled();
  if (_context->IsClosed()) throw ObjectDisposed("MessagingTaskRunner");
  co_await function();
}

}  // namespace Messaging
