/*
 * Drives what waits for a moment in the frame: coroutines, the callbacks of each point and work
 * handed over through Post. Step completes the frame before, moves the clocks on and begins the
 * next. The lock guards only the posted work; the lists of waiting and ready tasks are run without
 * it.
 */
#include "base/FrameLoop.h"

#include "base/Workers.h"

FrameLoop::FrameLoop() : _thread(std::this_thread::get_id()) {}

bool FrameLoop::IsMainThread() { return std::this_thread::get_id() == Main()._thread; }

double FrameLoop::Now(Clock clock) const {
  switch (clock) {
    case Clock::Scaled: return _scaled;
    case Clock::Unscaled: return _unscaled;
    case Clock::Real: return _real;
  }
  return _real;
}

void FrameLoop::Step(double seconds) {
  // The late points of the frame before still see its times and number. Step(0.02) with a
  // TimeScale of 0.5 then moves _scaled by 0.01 and _unscaled by 0.02.
  for (int point = int(FramePoint::LastUpdate); point < kFramePoints; ++point) Reach(FramePoint(point));
  _delta = seconds;
  _scaled += seconds * TimeScale;
  _unscaled += seconds;
  _real += seconds;
  ++_frame;
  Reach(FramePoint::Start);
  Reach(FramePoint::Update);
}

void FrameLoop::Reach(FramePoint point) {
  if (point == FramePoint::Start) RunPosted();
  Resume(point);
  _work[int(point)].SafeInvoke();
  RunReady();
}

void FrameLoop::Resume(FramePoint point) {
  auto& now = _resumed[int(point)];
  std::swap(now, _waiting[int(point)]);  // a task that waits again waits for the next frame
  for (auto waiting : now) waiting.resume();
  now.clear();
}

bool FrameLoop::RunReady() {
  bool any = false;
  while (!_ready.empty()) {
    any = true;
    // The list is taken out first, because a resumed task may add to _ready.
    for (auto waiting : std::exchange(_ready, {})) waiting.resume();
  }
  return any;
}

void FrameLoop::Post(std::function<void()> work) {
  std::lock_guard hold(_lock);
  _posted.push_back(std::move(work));
}

bool FrameLoop::RunPosted() {
  std::vector<std::function<void()>> posted;
  {
    std::lock_guard hold(_lock);
    // The work runs after the lock is released, so it may call Post; what it adds waits for the
    // next call.
    posted.swap(_posted);
  }
  for (auto& work : posted) {
    try {
      work();
    } catch (...) {  // the rest still runs
      TaskDetail::ReportUnobserved(std::current_exception());
    }
    work = nullptr;
  }
  return !posted.empty();
}

bool FrameLoop::IsIdle() {
  std::lock_guard hold(_lock);
  return _posted.empty() && _ready.empty() && std::ranges::all_of(_waiting, [](auto& list) { return list.empty(); });
}

void FrameLoop::Close() {
  _closing = true;
  // Workers come first, as they may post work. Goes on until a whole round finds nothing, since a
  // resumed task may start more.
  for (bool any = true; any;) {
    Workers::WaitUntilIdle();
    any = RunPosted();
    any |= RunReady();
    for (int point = 0; point < kFramePoints; ++point) {
      if (_waiting[point].empty()) continue;
      any = true;
      // Not Reach, so the callbacks in _work don't run.
      Resume(FramePoint(point));
    }
  }
  _closing = false;
}

void NextFrame::ThrowCancelled() { throw OperationCanceled(); }

Task<> Delay(double seconds, CancellationToken token, Clock clock, FramePoint point) {
  Deadline end(seconds, clock);
  token.ThrowIfCancelled();
  while (!end.IsOver()) co_await NextFrame(token, point);
}

// Zero frames or fewer end without waiting, but a cancelled token throws even then.
Task<> DelayFrames(int frames, CancellationToken token, FramePoint point) {
  token.ThrowIfCancelled();
  for (; frames > 0; --frames) co_await NextFrame(token, point);
}

// The condition is asked at once, so one that already holds costs no frame.
Task<> WaitUntil(std::function<bool()> condition, CancellationToken token, FramePoint point) {
  token.ThrowIfCancelled();
  while (!condition()) co_await NextFrame(token, point);
}
