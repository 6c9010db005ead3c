#pragma once
#include "base/FrameLoop.h"

namespace Common {

/// Calls back on the main thread when its interval of real time has passed. Unlike a waiting task it needs no ending.
class PlatformTimer {
 public:
  PlatformTimer(double seconds, std::function<void()> elapsed) : _seconds(seconds), _elapsed(std::move(elapsed)) {}
  PlatformTimer(const PlatformTimer&) = delete;

  bool AutoReset = true;  ///< false: once for each Start
  void Start() {
    _next = Deadline(_seconds, Clock::Real);
    _ticking = FrameLoop::Main().Attach(FramePoint::Update, [this] { Tick(); });
  }
  void Stop() { _ticking.Dispose(); }

 private:
  void Tick() {
    if (!_next.IsOver()) return;
    _next = Deadline(_seconds, Clock::Real);
    if (!AutoReset) Stop();
    _elapsed();
  }

  double _seconds;
  std::function<void()> _elapsed;
  Deadline _next{0, Clock::Real};
  Subscription _ticking;
};

}  // namespace Common
