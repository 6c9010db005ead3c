/*
 * Declares two parts of the harvest popup's flow that meet only through the rewards: the offer
 * hands them to the popup when a video is completed, and the bonus report sends them to analytics
 * when the harvest calls it with them. Neither refers to the other.
 */
#pragma once
#include "base/Cancellation.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/RewardRecords.h"
#include "map/harvest/api/HarvestPopupViews.h"
#include "map/harvest/api/HarvestStates.h"
#include "store/videos/api/IVideoAdService.h"

namespace Common::VideoAdService {

/// Offers a video in the harvest popup. Watched to its end, it collects the harvest with the video's rewards.
class HarvestVideoOffer : public Features::Harvest::HarvestPopupPart {
 public:
  struct Needs {
    Ref<IVideoAdService> Videos;
    Ref<IVideoAdPlacementAnalytics> Analytics;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<IRepository<ITutorialDataPart>> Tutorials;
  };
  explicit HarvestVideoOffer(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Features::Harvest::IHarvestPopup* popup, CancellationToken token) override;
  // The offer works through its listeners alone, so there is nothing to do while the popup runs.
  Task<> Running(CancellationToken) override { return {}; }

  // Safe to repeat, as it starts by hiding the previous offer. Returns the availability so that
  // the first call can report the impression.
  Task<VideoAdAvailability> InitVideoAdIfAvailable();
  Task<> ShowVideo();

  Needs _use;
  // What the current offer promises; set when it is shown and granted after the video.
  RewardsDto _videoAdRewards;
  // True only while ShowRewardedVideo is awaited; it blocks further clicks and refreshes.
  bool _isVideoShown = false;
};

/// Reports the rewards of a harvest's video.
class HarvestVideoBonusReport : public Features::Harvest::IHarvestCollectPart {
 public:
  explicit HarvestVideoBonusReport(Ref<IVideoAdPlacementAnalytics> analytics) : _analytics(std::move(analytics)) {}
  void OnVideoAdRewards(const RewardsDto& rewards) override {
    _analytics->SendBonusEvent(VideoAdPlacement::Harvest, rewards);
  }

 private:
  Ref<IVideoAdPlacementAnalytics> _analytics;
};

}  // namespace Common::VideoAdService
