#pragma once
#include <coroutine>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Task.h"

/// The points of a frame, in their order. At each, the waiting tasks go on first, then the work attached to it.
enum class FramePoint {
  Start,       ///< posted work, first callbacks of new components
  Update,      ///< the default of every wait
  LastUpdate,  ///< after all updates
  LateUpdate,
  PostLateUpdate,  ///< after all late updates
  LastPostLateUpdate,
  BeforeDraw,  ///< layout; also when nothing is drawn
  Draw,        ///< the picture is made, when somebody sees it
  AfterDraw,
  End,  ///< destroyed objects go
};
inline constexpr int kFramePoints = int(FramePoint::End) + 1;

/// Which time a wait counts.
enum class Clock {
  Scaled,    ///< game time: stands still at time scale 0
  Unscaled,  ///< the same frames at their real length
  Real,      ///< goes on while the application is paused
};

/// What the client lives by. The window or the test steps it; it has no clock of its own.
class FrameLoop {
 public:
  static FrameLoop& Main() {
    static FrameLoop loop;
    return loop;
  }
  static bool IsMainThread();

  /// One frame. It goes from update to update, so what happens between two steps happens at the update point.
  void Step(double seconds);
  /// Time that passes without frames, as in the background.
  void Sleep(double seconds) { _real += seconds; }

  double Now(Clock clock = Clock::Scaled) const;
  double Delta(Clock clock = Clock::Scaled) const { return clock == Clock::Scaled ? _delta * TimeScale : _delta; }
  long Frame() const { return _frame; }
  double TimeScale = 1;

  /// Work done at a point in every frame, in the order in which it was attached.
  Subscription Attach(FramePoint point, std::function<void()> work) {
    return _work[int(point)].Subscribe(std::move(work));
  }
  /// From any thread: runs at the start of the next frame.
  void Post(std::function<void()> work);

  void Wait(FramePoint point, std::coroutine_handle<> waiting) { _waiting[int(point)].push_back(waiting); }
  /// Goes on once the present work has returned to the loop, at the latest at the end of the next point.
  void GoOn(std::coroutine_handle<> waiting) { _ready.push_back(waiting); }
  /// Ends every wait as cancelled, also those that begin meanwhile. For the very end of the program or a test.
  void Close();
  static bool IsClosing() { return _closing; }
  /// Nothing waits for a later frame.
  bool IsIdle();

 private:
  FrameLoop();
  void Reach(FramePoint point);
  void Resume(FramePoint point);
  bool RunReady();
  bool RunPosted();

  double _scaled = 0, _unscaled = 0, _real = 0, _delta = 0;
  long _frame = 0;
  static inline bool _closing = false;
  std::thread::id _thread;
  Event<> _work[kFramePoints];
  std::vector<std::coroutine_handle<>> _waiting[kFramePoints], _resumed[kFramePoints], _ready;
  std::mutex _lock;
  std::vector<std::function<void()>> _posted;
};

/// A moment on one of the clocks.
class Deadline {
 public:
  static constexpr double kRounding = 1e-6;  // sums of frame times fall short of seconds given as floats
  Deadline(double secondsFromNow, Clock clock)
      : _end(FrameLoop::Main().Now(clock) + secondsFromNow - kRounding), _clock(clock) {}
  bool IsOver() const { return FrameLoop::Main().Now(_clock) >= _end; }

 private:
  double _end;
  Clock _clock;
};

/// co_await NextFrame(): goes on at this point of the next frame. Throws when the token is cancelled by then.
class [[nodiscard]] NextFrame {
 public:
  explicit NextFrame(const CancellationToken& token = {}, FramePoint point = FramePoint::Update)
      : _token(token), _point(point) {}
  bool await_ready() const {
    ThrowIfOver();
    return false;
  }
  void await_suspend(std::coroutine_handle<> waiting) const { FrameLoop::Main().Wait(_point, waiting); }
  void await_resume() const { ThrowIfOver(); }

 private:
  void ThrowIfOver() const {
    if (FrameLoop::IsClosing() || _token.IsCancelled()) [[unlikely]]
      ThrowCancelled();
  }
  [[noreturn]] static void ThrowCancelled();
  const CancellationToken& _token;  // lives as long as the expression that waits
  FramePoint _point;
};

Task<> Delay(double seconds, CancellationToken token = {}, Clock clock = Clock::Scaled,
             FramePoint point = FramePoint::Update);
Task<> DelayFrames(int frames, CancellationToken token = {}, FramePoint point = FramePoint::Update);
/// Tests the condition now and then once a frame.
Task<> WaitUntil(std::function<bool()> condition, CancellationToken token = {}, FramePoint point = FramePoint::Update);

/// co_await ToMainThread(): goes on there; at once when it is there already.
struct ToMainThread {
  bool await_ready() const { return FrameLoop::IsMainThread(); }
  void await_suspend(std::coroutine_handle<> waiting) const {
    FrameLoop::Main().Post([waiting] { waiting.resume(); });
  }
  void await_resume() const {}
};
