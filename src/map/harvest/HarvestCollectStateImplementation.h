/*
 * Declares the flow state that pays out a harvest once the popup has been answered. It is entered
 * through HarvestPopupStateImplementation::CollectWith, whose payload carries the video ad
 * rewards, or null when a plain collect button was tapped. Its collaborators come in as one
 * struct, and its run ends with a StackInstruction that tells the flow where to go.
 */
#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/harvest/DailyHarvestService.h"
#include "map/harvest/api/HarvestStates.h"

namespace Features::Harvest {

/// Pays and saves before it waits for anything, so a harvest stays paid whenever the state is left.
class HarvestCollectStateImplementation : public KeepsPayload<HarvestCollectState> {
 public:
  // Constructor arguments in one bundle, moved into _use, so a new dependency means a new field
  // here and no change to the constructor.
  struct Needs {
    Ref<IHarvestRewardsController> Rewards;
    Ref<IDailyHarvestService> Daily;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<PlayerRepository> Player;
    Ref<CropRepository> Crops;
    Ref<Common::IRepository<Common::HarvestData>> HarvestData;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<IHarvestDispatcher> Dispatcher;
    Joined<HarvestCollectParts> Parts;
  };
  explicit HarvestCollectStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  void TryProcessVideoAdReward();
  void ProcessCollectingHarvestRewards();
  // Takes the number of completed crops and hands back an amount, the kind of value
  // SendHarvestBonusEvent expects as its second argument.
  std::int64_t ProcessDailyHarvestReward(int completedCropsCount);
  void SendHarvestBonusEvent(std::int64_t harvestReward, std::int64_t dailyHarvestReward);
  const Common::SkuRewardData* VideoReward(Common::SkuId sku) const;
  StackInstruction Next();

  Needs _use;
  bool _isHarvestDaily = false;
};

}  // namespace Features::Harvest
