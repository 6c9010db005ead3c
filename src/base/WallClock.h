#pragma once
#include <atomic>
#include <chrono>

/// Tells the date and the time of day. For time that passes in the game see FrameLoop.
class IWallClock {
 public:
  using Moment = std::chrono::system_clock::time_point;
  virtual ~IWallClock() = default;
  virtual Moment UtcNow() const = 0;
  /// What local time is ahead of UTC at that moment; negative in the west.
  virtual std::chrono::seconds LocalOffset(Moment at) const = 0;
};

/// The device's clock, or the one set by hand. Any thread.
const IWallClock& WallClock();

/// For tests: stands in the place of the device's clock while it lives.
class HandSetClock : public IWallClock {
 public:
  explicit HandSetClock(Moment now, std::chrono::seconds localOffset = {});
  ~HandSetClock() override;
  HandSetClock(const HandSetClock&) = delete;

  Moment UtcNow() const override { return _now; }
  std::chrono::seconds LocalOffset(Moment) const override { return _localOffset; }
  void Set(Moment now) { _now = now; }
  void Advance(std::chrono::system_clock::duration by) { _now = _now.load() + by; }

 private:
  std::atomic<Moment> _now;
  const std::chrono::seconds _localOffset;
  const IWallClock* _former;
};
