#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"
#include "common/flags/ISegmentationProvider.h"

namespace Common {

/// A part of the game that the server switches on and off.
class IFeature {
 public:
  virtual ~IFeature() = default;
  /// Its flag or its availability may be another one.
  Event<> StateChanged;
  virtual std::string GetName() const = 0;  ///< as a rule the key of its flag
  virtual bool IsFeatureFlagEnabled() const = 0;
  /// Switched on, and the player can use it now.
  virtual bool IsFeatureAvailable() const = 0;
};

/// Started when the player has logged in. Its end is its disposal.
class IFeatureInitialize : public IDisposable {
 public:
  virtual Task<> Initialize(CancellationToken token) = 0;
};

/// Base of features. From its start to its disposal it raises StateChanged when its flag changes; the rest of its
/// availability is up to the class.
class FeatureBase : public Object, public virtual IFeature, public IFeatureInitialize {
 public:
  explicit FeatureBase(Ref<ISegmentationProvider> segmentationProvider)
      : SegmentationProvider(std::move(segmentationProvider)) {}
  /// A feature that fails to start is logged and stays as it is.
  Task<> Initialize(CancellationToken token) final;
  void Dispose() final;
  bool IsFeatureFlagEnabled() const override { return SegmentationProvider->IsActiveFeature(GetFeatureID()); }

 protected:
  virtual Task<> OnInitialize(CancellationToken) { co_return; }
  virtual void OnDispose() {}
  virtual std::string GetFeatureID() const { return GetName(); }
  virtual void OnFeatureFlagChanging() {}
  const Ref<ISegmentationProvider> SegmentationProvider;

 private:
  void OnFeatureUpdated();
  bool _isFeatureFlagEnabled = false;  // as last seen
  bool _isDisposed = false;
  Subscription _updates;
};

}  // namespace Common
