/*
 * Carries kit callbacks over to the main loop and translates their names into enums there. The
 * public methods wrap their extra arguments in a call, and Post adds the checked advert and runs
 * it on the listener if that still exists.
 */
#include "store/videos/kit/TukListenerProxy.h"

#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Wendmoor {

static void LogUnknown(const std::string& name) {
  GetLogger<TukListenerProxy>()->Warning("A callback with the unknown name \"" + name + "\" is dropped");
}

void TukListenerProxy::OnFailedToShow(Ad ad, std::string error) const {
  Post(std::move(ad), [error](auto& listener, auto& info) { listener.OnFailedToShow(info, error); });
}

void TukListenerProxy::OnStatusChange(Ad ad, const std::string& state) const {
  Post(std::move(ad), [state](auto& listener, auto& info) {
    // Checked inside the posted call, which runs only after the advert's type has passed, so a
    // callback logs at most one unknown name.
    if (state != "AVAILABLE" && state != "UNAVAILABLE") return LogUnknown(state);
    listener.OnStateChanged(info, state == "AVAILABLE" ? AdState::AVAILABLE : AdState::UNAVAILABLE);
  });
}

void TukListenerProxy::OnClosed(Ad ad, bool isComplete) const {
  Post(std::move(ad), [isComplete](auto& listener, auto& info) { listener.OnClosed(info, isComplete); });
}

void TukListenerProxy::Post(Ad ad, std::function<void(ITukListener&, const AdInfo&)> call) const {
  // Captures the listener and the advert by value and not the proxy itself, which may be replaced
  // or gone by the time this runs.
  FrameLoop::Main().Post([listener = _listener, ad = std::move(ad), call = std::move(call)] {
    if (ad.PlacementType != "INTERSTITIAL" && ad.PlacementType != "REWARDED_VIDEO") return LogUnknown(ad.PlacementType);
    auto type = ad.PlacementType == "INTERSTITIAL" ? AdType::INTERSTITIAL : AdType::REWARDED_VIDEO;
    // Locked when the call runs, not when it is posted: a listener destroyed in between is
    // skipped, and a living one is held until the call returns.
    if (auto living = listener.lock()) call(*living, {ad.PlacementName, type, ad.ProviderName, ad.TrackingId});
  });
}

}  // namespace Wendmoor
