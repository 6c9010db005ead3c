#pragma once
#include <string>

#include "base/Event.h"
#include "store/videos/kit/TukSdk.h"

namespace Common::VideoAdService {

/// Logs the kit's callbacks and passes them on as events.
class MarlockVideoAdResultEventsListener : public Object, public Wendmoor::ITukListener {
 public:
  using AdInfo = Wendmoor::AdInfo;

  Event<const AdInfo&> Opened, Impression, Clicked, RewardedVideoCompleted, Closed;
  /// Right before Closed, for a video whose reward was earned. What the kit says at the closing decides nothing.
  Event<const AdInfo&> Rewarded;
  Event<const AdInfo&, const std::string&> FailedToShow;
  Event<const AdInfo&, Wendmoor::AdState> StateChanged;

  void OnFailedToShow(const AdInfo& ad, const std::string& error) override;
  void OnOpened(const AdInfo& ad) override;
  void OnImpression(const AdInfo& ad) override;
  void OnStateChanged(const AdInfo& ad, Wendmoor::AdState state) override;
  void OnClosed(const AdInfo& ad, bool isComplete) override;
  void OnRewardedVideoCompleted(const AdInfo& ad) override;
  void OnClicked(const AdInfo& ad) override;

 private:
  bool _isRewardedVideoCompleted = false;  // since the last opening
};

}  // namespace Common::VideoAdService
