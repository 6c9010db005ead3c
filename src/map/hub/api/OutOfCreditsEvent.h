#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/level-start/api/LevelCostRecords.h"

namespace Features::Hub {

/// Reports, once for each player, that the credits don't pay for the latest level. The map tries it at each entry, the
/// store when it opens.
class OutOfCreditsEvent : public Object {
 public:
  struct Needs {
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<ObjectHolderAcrossControllersChildren<Map::Data::LevelCost::ProgressLevelCostData>> Costs;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
  };
  explicit OutOfCreditsEvent(Needs needs) : _use(std::move(needs)) {}
  void TrySendEvent();

 private:
  Needs _use;
};

}  // namespace Features::Hub
