/*
 * Measures frame rate and memory in a ring of samples and sums them up on request. The controller
 * switches the tracker by pause state and feature flag, and its loop asks for the samples. A
 * reader takes the summary and then clears it to begin a new span.
 */
#include "session/device/ApplicationMetrics.h"

#include "base/FrameLoop.h"
#include "engine/device/Memory.h"
#include "session/device/api/DeviceFlags.h"

namespace Features::Device {

void ApplicationMetricsTracker::UpdateMetrics() {
  auto& loop = FrameLoop::Main();
  double now = loop.Now(Clock::Unscaled), elapsed = now - _lastTime;
  if (!IsTrackingActive || elapsed <= 0) return;
  // Frames over seconds: 15 frames in 0.25 s give 60. The check above keeps the divisor above
  // zero.
  Sample sample{float(double(loop.Frame() - _lastFrame) / elapsed), Engine::UsedMemoryBytes() / 1024};
  _lastTime = now;
  _lastFrame = loop.Frame();
  _measuredTime += elapsed;
  // The ring grows to kCapacity, then _next wraps to 0 and the oldest sample is overwritten.
  // _measuredTime goes on counting, so it can exceed the time that the kept samples span.
  if (_next == _samples.size()) _samples.emplace_back();
  _samples[_next] = sample;
  _next = (_next + 1) % kCapacity;
}

StoredMetrics ApplicationMetricsTracker::GetMetricsMeasure() const {
  StoredMetrics metrics;
  // Prevents an integer division by zero below; the defaults go back, with the minimums at their
  // largest value.
  if (_samples.empty()) return metrics;
  for (auto [framesPerSecond, kilobytes] : _samples) {
    metrics.AvgFPS += framesPerSecond;
    metrics.MaxFPS = std::max(metrics.MaxFPS, framesPerSecond);
    metrics.MinFPS = std::min(metrics.MinFPS, framesPerSecond);
    metrics.AvgRAM += kilobytes;
    metrics.MaxRAM = std::max(metrics.MaxRAM, kilobytes);
    metrics.MinRAM = std::min(metrics.MinRAM, kilobytes);
  }
  metrics.AvgFPS /= float(_samples.size());
  metrics.AvgRAM /= std::ssize(_samples);
  metrics.MeasuredTime = float(_measuredTime);
  return metrics;
}

void ApplicationMetricsTracker::ClearMetricsMeasure() {
  _samples.clear();
  _next = 0;
  _measuredTime = 0;
}

Task<> ApplicationMetricsControllerImplementation::OnInitialize(CancellationToken) {
  Listen(_use.Lifecycle->ApplicationPauses, &ApplicationMetricsControllerImplementation::OnPause);
  Listen(_use.RootStates->RootStateSwitched, [this](Ref<ControllerBase>) { _hasSwitched = true; });
  OnPause(false);
  return {};
}

void ApplicationMetricsControllerImplementation::OnPause(bool isPaused) {
  _use.Tracker->IsTrackingActive =
      !isPaused && _use.Flags->IsActiveFeature(Common::FeaturesID::ApplicationMetricsEnabled);
}

Task<> ApplicationMetricsControllerImplementation::Running(CancellationToken token) {
  constexpr double kSecondsBetweenMeasures = 0.25;
  while (true) {
    Deadline next(kSecondsBetweenMeasures, Clock::Scaled);
    // The exchange clears the mark, so a switch is used up by one sample, and it wakes the loop
    // even while scaled time stands still.
    co_await WaitUntil([&] { return std::exchange(_hasSwitched, false) || next.IsOver(); }, token);
    _use.Tracker->UpdateMetrics();
  }
}

}  // namespace Features::Device
