/*
 * Carries one prize of a glade, with the rewards, the won level and a reward type name, to the
 * controller that reports it. The row popup and the chest state run it without waiting for it,
 * right after they have paid. Its work belongs to OnInitialize, as Running has nothing to add.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "common/rewards/RewardRecords.h"
#include "common/time/ITimeService.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "framework/controllers/Controller.h"
#include "session/device/api/Attribution.h"

namespace Features::GoldenGlade {

struct GladeBonusEventData {
  Common::RewardsData GladeCompleteRewards;
  Common::CropGladeIndex CropGladeIndex;  ///< the level that was won
  std::string RewardTypeName;
};

/// Reports a row's prize or a golden chest.
class GladeBonusEventController : public Controller<GladeBonusEventData> {
 public:
  // The states that pay pass one of these as RewardTypeName. It tells a row from a chest, since
  // the other two fields look alike for both.
  static constexpr auto GladeRowCompletedRewardType = "complete_row",
                        GladePyramidCompletedRewardType = "complete_pyramid";
  struct Needs {
    GladeProgressNeeds Progress;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    // May be absent, so test it before use.
    Optional<Features::Device::QuillfenData> Attribution;
  };
  explicit GladeBonusEventController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(GladeBonusEventData bonus, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Needs _use;
};

}  // namespace Features::GoldenGlade
