/*
 * Declares the analytics that features call directly when they show an offer or grant its rewards.
 * It subscribes to nothing and keeps no state between calls: each event is built from the
 * arguments and from what the player, timer and harvest sources say at that moment.
 */
#pragma once
#include "base/Event.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/RewardRecords.h"
#include "map/harvest/api/Harvest.h"
#include "store/videos/analytics/VideoAdEventNeeds.h"
#include "store/videos/api/IVideoAdService.h"

namespace Common::VideoAdService {

class VideoAdPlacementAnalytics : public Object, public IVideoAdPlacementAnalytics {
 public:
  struct Needs {
    VideoAdEventNeeds Reports;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<IRepository<PlayerData>> Player;
    // Asked for the time left when a harvest offer is reported as shown.
    Ref<Features::Harvest::ITurboHarvestTimer> TurboHarvest;
    // Gives the plain harvest total from which the extra credits of a doubled harvest are worked
    // out.
    Ref<Features::Harvest::IHarvestRewardsController> HarvestRewards;
  };
  explicit VideoAdPlacementAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendPlacementImpressionEvent(VideoAdPlacement placement, VideoAdAvailability availability) override;
  void SendPlacementTutorialImpressionEvent(VideoAdPlacement placement) override;
  void SendPlayMoreClickEvent(VideoAdPlacement placement, VideoAdPlayMoreButtonType button) override;
  void SendBonusEvent(VideoAdPlacement placement, const RewardsDto& rewards) override;

 private:
  /// False for a placement whose rewards analytics don't know.
  bool AddRewardFields(EventStream::Event& event, VideoAdPlacement placement, const RewardsDto& rewards) const;
  // Credits that the player's harvest multiplier adds on top of the plain harvest; not a total.
  double GetExtraCreditsOfDoubleHarvest() const;

  Needs _use;
};

}  // namespace Common::VideoAdService
