/*
 * Joins the feature flag, the limits, the configuration and the adapter into one service for
 * rewarded videos. Callers ask for availability, then show a video and get its result, while the
 * notifier's events carry clicks, refusals and unfinished videos. Counts and the started placement
 * live in the player's record, which the limits and the adapter write as well.
 */
#pragma once
#include <string>

#include "base/Cancellation.h"
#include "base/Event.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/options/Options.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/rewards/RewardRecords.h"
#include "store/videos/IVideoAdAdapter.h"
#include "store/videos/VideoAdConfig.h"
#include "store/videos/VideoAdLimitsHandler.h"
#include "store/videos/api/IVideoAdService.h"

namespace Common::VideoAdService {

/// What the service tells analytics.
struct IVideoAdServiceNotifier : Object {
  Event<VideoAdPlacement> PlacementClick;
  // The service raises it for a Busy result; a Failed one goes back to the caller as a result
  // alone.
  Event<VideoAdPlacement, const std::string&> Error;
  /// The game ended during this video, which had begun at that time.
  Event<VideoAdPlacement, std::int64_t> UnfinishedVideo;
};

class RewardedVideoService : public Object, public IVideoAdService, public IMarlockInitialize {
 public:
  struct Needs {
    Ref<IVideoAdAdapter> Adapter;
    Ref<VideoAdLimitsHandler> Limits;
    Ref<IVideoAdServiceNotifier> Notifier;
    Ref<IOptionsMonitor<VideoAdConfig>> Config;
    Ref<ISegmentationProvider> Flags;
    Ref<IRepository<VideoAdPlayerData>> Record;
    Ref<IRequestSaveNotifier> Save;
  };
  explicit RewardedVideoService(Needs needs) : _use(std::move(needs)) {}

  VideoAdAvailability IsRewardedVideoAvailable(VideoAdPlacement placement) const override;
  Task<VideoAdShowResult> ShowRewardedVideo(VideoAdPlacement placement, CancellationToken token) override;
  RewardsDto GetPlacementRewards(VideoAdPlacement placement) const override;
  void OnMarlockInitialize(const MarlockVideoAdSettings& settings) override;

 private:
  Needs _use;
  // Set by OnMarlockInitialize and not cleared again; until then the availability is
  // UnavailableFeature, even with the flag on.
  bool _isInitialized = false;
};

}  // namespace Common::VideoAdService
