/*
 * Plays a pretend video by showing an alert and sending the callbacks of a real show through the
 * proxy, in the order that listeners rely on.
 */
#include "store/videos/kit/PretendTukSdk.h"

#include "base/FrameLoop.h"
#include "base/Guid.h"
#include "engine/device/Device.h"

namespace Common::VideoAdService {

Task<> PretendTukSdk::Play(std::string placementName) {
  Wendmoor::TukListenerProxy::Ad ad{placementName, "REWARDED_VIDEO", "pretend", NewGuid()};
  _proxy.OnOpened(ad);
  _proxy.OnImpression(ad);

  auto shown = CancellationSource::Linked({_lifetime.Token()});
  auto alert = Engine::Device().Alerts->Show({.Title = "Pretend advert",
                                              .Message = "Wait three seconds for your reward.",
                                              .Negative = "Close",
                                              .CanBeCancelled = true},
                                             shown.Token());
  Deadline end(VideoSeconds, ::Clock::Unscaled);
  co_await WaitUntil([&] { return alert.IsDone() || end.IsOver(); }, _lifetime.Token());
  // Must be read before the cancel below, which may itself finish the alert and make a full watch
  // look like an early closing.
  bool isComplete = !alert.IsDone();
  shown.Cancel();
  std::move(alert).Forget();

  // Completion goes ahead of the closing, because the listener decides about the reward when the
  // closing arrives.
  if (isComplete) _proxy.OnRewardedVideoCompleted(ad);
  _proxy.OnClosed(ad, isComplete);
}

}  // namespace Common::VideoAdService
