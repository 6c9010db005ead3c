#pragma once
#include <limits>

#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "session/device/api/ApplicationMetricsController.h"

namespace Features::Device {

/// Time in seconds, memory in kilobytes.
struct StoredMetrics {
  float MeasuredTime = 0;
  float AvgFPS = 0, MaxFPS = 0, MinFPS = std::numeric_limits<float>::max();
  std::int64_t AvgRAM = 0, MaxRAM = 0, MinRAM = std::numeric_limits<std::int64_t>::max();
};

/// Keeps the latest samples of frame rate and memory.
class ApplicationMetricsTracker {
 public:
  static constexpr size_t kCapacity = 512;
  bool IsTrackingActive = false;

  /// Takes a sample, which spans the time since the one before.
  void UpdateMetrics();
  StoredMetrics GetMetricsMeasure() const;
  void ClearMetricsMeasure();

 private:
  struct Sample {
    float FramesPerSecond;
    std::int64_t Kilobytes;
  };
  std::vector<Sample> _samples;  // a ring
  size_t _next = 0;
  double _lastTime = 0, _measuredTime = 0;
  long _lastFrame = 0;
};

/// Samples four times a second and at each change of the root state, while the flag is on and the game is in front.
class ApplicationMetricsControllerImplementation : public Common::ApplicationMetricsController {
 public:
  struct Needs {
    Ref<ApplicationMetricsTracker> Tracker;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<RootStateSwitcherNotifier> RootStates;
    Ref<Common::ISegmentationProvider> Flags;
  };
  explicit ApplicationMetricsControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  void OnPause(bool isPaused);

  Needs _use;
  bool _hasSwitched = false;
};

}  // namespace Features::Device
