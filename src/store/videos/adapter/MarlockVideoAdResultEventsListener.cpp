/*
 * Turns each callback of the advertising kit into a debug log line and then into an event, so that
 * subscribers need not implement the kit's interface. One flag lives across callbacks: an opening
 * lowers it, a completion raises it, and the closing reads it to decide whether Rewarded goes out
 * ahead of Closed.
 */
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"

#include <fmt/format.h>

#include "base/Log.h"

namespace Common::VideoAdService {

using ResultListener = MarlockVideoAdResultEventsListener;

static void LogReceived(const char* callback, const Wendmoor::AdInfo& ad, const std::string& more = "") {
  auto* type = ad.ADType == Wendmoor::AdType::INTERSTITIAL ? "INTERSTITIAL" : "REWARDED_VIDEO";
  GetLogger<ResultListener>()->Debug(
      fmt::format("Received {}: PlacementName: {}, ADType: {}, ProviderName: {}, TrackingId: {}{}", callback,
                  ad.PlacementName, type, ad.ProviderName, ad.TrackingId, more));
}

void ResultListener::OnFailedToShow(const AdInfo& ad, const std::string& error) {
  LogReceived("OnFailedToShow", ad, ", Error: " + error);
  FailedToShow(ad, error);
}

void ResultListener::OnOpened(const AdInfo& ad) {
  // Lowered before Opened is raised, so that a completion left over from an earlier video can't
  // reward this one.
  _isRewardedVideoCompleted = false;
  LogReceived("OnOpened", ad);
  Opened(ad);
}

void ResultListener::OnImpression(const AdInfo& ad) {
  LogReceived("OnImpression", ad);
  Impression(ad);
}

void ResultListener::OnStateChanged(const AdInfo& ad, Wendmoor::AdState state) {
  LogReceived("OnStateChanged", ad,
              state == Wendmoor::AdState::AVAILABLE ? ", State: AVAILABLE" : ", State: UNAVAILABLE");
  StateChanged(ad, state);
}

void ResultListener::OnClosed(const AdInfo& ad, bool isComplete) {
  LogReceived("OnClosed", ad, isComplete ? ", IsComplete: True" : ", IsComplete: False");
  // The remembered completion decides here, while isComplete is only logged: a closing with
  // isComplete true but no completion since the opening raises Closed alone.
  if (_isRewardedVideoCompleted) Rewarded(ad);
  Closed(ad);
}

void ResultListener::OnRewardedVideoCompleted(const AdInfo& ad) {
  _isRewardedVideoCompleted = true;
  LogReceived("OnRewardedVideoCompleted", ad);
  RewardedVideoCompleted(ad);
}

void ResultListener::OnClicked(const AdInfo& ad) {
  LogReceived("OnClicked", ad);
  Clicked(ad);
}

}  // namespace Common::VideoAdService
