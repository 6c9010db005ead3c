/*
 * Declares the reporter of video shows, which listens to two sources: the service for clicks,
 * errors and unfinished videos, and the kit's listener for what happens to the advert itself. The
 * handlers are private and are reached only through the subscriptions that Initialize makes.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Event.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "store/videos/RewardedVideoService.h"
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"
#include "store/videos/analytics/VideoAdEventNeeds.h"
#include "store/videos/kit/TukSdk.h"

namespace Common::VideoAdService {

/// Reports what the service and the advertising kit tell of each show.
class VideoAdAnalytics : public Object, public IBootstrapInitialize {
 public:
  struct Needs {
    VideoAdEventNeeds Reports;
    Ref<IVideoAdServiceNotifier> Service;
    Ref<MarlockVideoAdResultEventsListener> Results;
    Ref<ITimeService> Time;
  };
  explicit VideoAdAnalytics(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;

 private:
  void OnPlacementClick(VideoAdPlacement placement);
  void OnError(VideoAdPlacement placement, const std::string& message);
  void OnUnfinishedVideo(VideoAdPlacement placement, std::int64_t startTime);
  void OnOpened(const Wendmoor::AdInfo& ad);
  void OnRewarded(const Wendmoor::AdInfo& ad);
  void OnClicked(const Wendmoor::AdInfo& ad);
  void OnFailedToShow(const Wendmoor::AdInfo& ad, const std::string& error);

  EventStream::Event CreateWithSegment(const char* name, VideoAdPlacement placement) const;
  EventStream::Event CreateWithCounts(const char* name, VideoAdPlacement placement) const;
  // The single way out for this class's events; the overload with an advert ends here too.
  void Send(EventStream::Event event) const { _use.Reports.Stream->SendAuthorized(std::move(event)); }
  void Send(EventStream::Event event, const Wendmoor::AdInfo& ad) const;

  Needs _use;
  // Written at a placement click and read at the opening, in seconds. There is one value for all
  // placements, so the latest click counts.
  double _clickTime = 0;
  // Refilled as a whole by Initialize.
  std::vector<Subscription> _subscriptions;
};

}  // namespace Common::VideoAdService
