#pragma once
#include <functional>
#include <string>

#include "store/videos/kit/TukSdk.h"

namespace Wendmoor {

/// Takes a kit's callbacks, on any thread and with names for types and states, and hands them to the listener on the
/// main thread, in their order, in the next frame. A callback with an unknown name is logged and dropped.
class TukListenerProxy {
 public:
  struct Ad {
    std::string PlacementName, PlacementType, ProviderName, TrackingId;
  };

  explicit TukListenerProxy(Weak<ITukListener> listener = {}) : _listener(std::move(listener)) {}

  void OnFailedToShow(Ad ad, std::string error) const;
  void OnOpened(Ad ad) const { Post(std::move(ad), &ITukListener::OnOpened); }
  void OnImpression(Ad ad) const { Post(std::move(ad), &ITukListener::OnImpression); }
  void OnStatusChange(Ad ad, const std::string& state) const;
  void OnClosed(Ad ad, bool isComplete) const;
  void OnRewardedVideoCompleted(Ad ad) const { Post(std::move(ad), &ITukListener::OnRewardedVideoCompleted); }
  void OnClicked(Ad ad) const { Post(std::move(ad), &ITukListener::OnClicked); }

 private:
  void Post(Ad ad, std::function<void(ITukListener&, const AdInfo&)> call) const;

  Weak<ITukListener> _listener;
};

}  // namespace Wendmoor
