#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Sku.h"

// Videos that the player watches for a reward. A feature offers one only while it is Available, and grants the
// placement's rewards itself when the result is Completed.
namespace Common::VideoAdService {

enum class VideoAdAvailability {
  Available,
  UnavailableFeature,  ///< the flag is off, or the advertising kit has not started yet
  UnavailablePlacementRewards,
  UnavailableLimited,  ///< by a cap or a cooldown
  UnavailableVideo,
};

enum class VideoAdShowResult {
  None,
  Completed,
  Closed,  ///< by the player, before the reward
  Failed,
  Canceled,  ///< by the token, or by a later show that took the place of this silent one
  Busy,
};

enum class VideoAdPlayMoreButtonType { MissOut, WatchAd };

class IVideoAdService {
 public:
  virtual ~IVideoAdService() = default;
  virtual VideoAdAvailability IsRewardedVideoAvailable(VideoAdPlacement placement) const = 0;
  /// Doesn't look at the availability. Only a completed video counts against the caps.
  virtual Task<VideoAdShowResult> ShowRewardedVideo(VideoAdPlacement placement, CancellationToken token) = 0;
  virtual RewardsDto GetPlacementRewards(VideoAdPlacement placement) const = 0;
};

/// What the features report of their offers.
class IVideoAdPlacementAnalytics {
 public:
  virtual ~IVideoAdPlacementAnalytics() = default;
  /// Sends something only for Available and UnavailableVideo.
  virtual void SendPlacementImpressionEvent(VideoAdPlacement placement, VideoAdAvailability availability) = 0;
  virtual void SendPlacementTutorialImpressionEvent(VideoAdPlacement placement) = 0;
  virtual void SendPlayMoreClickEvent(VideoAdPlacement placement, VideoAdPlayMoreButtonType button) = 0;
  virtual void SendBonusEvent(VideoAdPlacement placement, const RewardsDto& rewards) = 0;
};

/// None when the rewards lack the kind.
inline const SkuRewardData* FindReward(const RewardsDto& rewards, SkuId sku) {
  auto* reward = rewards.Rewards.Find(int(sku));
  return reward ? &reward->SkuData : nullptr;
}

}  // namespace Common::VideoAdService
