/*
 * Starts a feature and raises StateChanged when its flag differs from the one last seen. The flag
 * is read before OnInitialize, so a change during the wait is noticed afterwards.
 */
#include "common/flags/Feature.h"

#include "base/Log.h"

namespace Common {

Task<> FeatureBase::Initialize(CancellationToken token) {
  _isDisposed = false;
  try {
    _isFeatureFlagEnabled = IsFeatureFlagEnabled();
    co_await OnInitialize(token);
    // Disposed during the wait: a subscription made now would never be ended.
    if (_isDisposed) co_return;
    _updates = SegmentationProvider->OnUpdateFeatures.Subscribe([this] { OnFeatureUpdated(); });
    OnFeatureUpdated();  // it may have changed meanwhile
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    GetLogger("LogManager")->Error("Failed to initialize feature " + GetName(), std::current_exception());
  }
}

void FeatureBase::Dispose() {
  if (std::exchange(_isDisposed, true)) return;
  _updates.Dispose();
  OnDispose();
}

void FeatureBase::OnFeatureUpdated() {
  bool isEnabled = IsFeatureFlagEnabled();
  if (std::exchange(_isFeatureFlagEnabled, isEnabled) == isEnabled) return;
  OnFeatureFlagChanging();
  StateChanged();
}

}  // namespace Common
