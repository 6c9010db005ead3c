/*
 * Holds what tasks need outside their templates: the handler for failures that nobody awaits, the
 * release of objects on the main thread and, with TRACK_TASKS, a list of live coroutines. Tracked
 * promises link themselves in and out of that list under one lock, since they may start and end on
 * different threads.
 */
#include "base/Task.h"

#include <cassert>
#include <mutex>

#include "base/Errors.h"
#include "base/FrameLoop.h"

static FailureHandler& Handler() {
  // A local static exists from the first call on, so static initializers may set a handler too.
  static FailureHandler handler;
  return handler;
}

FailureHandler SetUnobservedFailureHandler(FailureHandler handler) {
  return std::exchange(Handler(), std::move(handler));
}

void TaskDetail::ReportUnobserved(std::exception_ptr failure) noexcept {
  if (IsCancellation(failure)) return;
  if (auto& handler = Handler()) {
    handler(std::move(failure));
  } else {
    std::fprintf(stderr, "A task failed: %s\n", DescribeFailure(failure).c_str());
  }
}

void TaskDetail::ReleaseOwnerOnMainThread(Ref<const void> owner) noexcept {
  // On the main thread the parameter itself lets go on return; elsewhere the empty lambda carries
  // the hold over.
  if (!FrameLoop::IsMainThread()) FrameLoop::Main().Post([owner = std::move(owner)] {});
}

// Without a Ref nothing keeps the object alive while its task waits: constructors, destructors and objects on the
// stack start no tasks.
void TaskDetail::CheckOwner([[maybe_unused]] bool found) noexcept {
  assert(found && "a task of an object that no Ref holds");
}

#ifdef TRACK_TASKS
namespace {
std::mutex gTrackLock;
TaskDetail::TrackedTask* gTracked = nullptr;
}  // namespace

TaskDetail::TrackedTask::TrackedTask() noexcept {
  std::lock_guard hold(gTrackLock);
  Next = gTracked;
  if (Next) Next->Previous = this;
  gTracked = this;
}

// Without a Previous this is the head, so gTracked itself moves on to Next.
TaskDetail::TrackedTask::~TrackedTask() {
  std::lock_guard hold(gTrackLock);
  (Previous ? Previous->Next : gTracked) = Next;
  if (Next) Next->Previous = Previous;
}

std::vector<std::string> UnfinishedTasks() {
  std::lock_guard hold(gTrackLock);
  std::vector<std::string> found;
  for (auto* task = gTracked; task; task = task->Next) {
    found.push_back(std::string(task->At.file_name()) + ":" + std::to_string(task->At.line()) + " " +
                    task->At.function_name());
  }
  return found;
}
#else
std::vector<std::string> UnfinishedTasks() { return {}; }
#endif
