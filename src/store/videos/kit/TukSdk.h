#pragma once
#include <string>

#include "base/Object.h"

// The advertising kit, as far as the game uses it. Main thread only, but for the proxy.
namespace Wendmoor {

enum class AdType { INTERSTITIAL, REWARDED_VIDEO };
enum class AdState { AVAILABLE, UNAVAILABLE };
enum class PrivacyConsent { RESTRICTED, NON_RESTRICTED };

/// The advert that a callback is about.
struct AdInfo {
  std::string PlacementName;
  AdType ADType{};
  std::string ProviderName, TrackingId;
};

/// A rewarded video either fails, or is opened and closed, with its completion in between when the reward is earned.
struct ITukListener {
  virtual ~ITukListener() = default;
  virtual void OnFailedToShow(const AdInfo& ad, const std::string& error) = 0;
  virtual void OnOpened(const AdInfo& ad) = 0;
  virtual void OnImpression(const AdInfo& ad) = 0;
  virtual void OnStateChanged(const AdInfo& ad, AdState state) = 0;
  virtual void OnClosed(const AdInfo& ad, bool isComplete) = 0;
  virtual void OnRewardedVideoCompleted(const AdInfo& ad) = 0;
  virtual void OnClicked(const AdInfo& ad) = 0;
};

struct ITukSdk {
  virtual ~ITukSdk() = default;
  virtual void Initialize(const std::string& appId, const std::string& studioUserId, PrivacyConsent consent,
                          Weak<ITukListener> listener) = 0;
  virtual bool IsRewardedVideoReady(std::string_view placementName) const = 0;
  virtual void ShowRewardedVideo(std::string_view placementName) = 0;
  virtual void SetUserId(const std::string& userId) = 0;
  virtual void SetPrivacyConsent(PrivacyConsent consent) = 0;
  virtual void SetDebugLogEnabled(bool isDebugLogEnabled) = 0;
};

}  // namespace Wendmoor
