#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/RewardConversion.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "session/bonuses/api/Bonus.h"
#include "session/device/api/Attribution.h"

namespace Features::Store {

/// The bonus gives a turn of the lucky wheel in place of goods.
bool IsLuckyWheelBonus(const Common::Bonus& bonus);

/// The events of the make-purchase promo.
class MppAnalytics : public Object {
 public:
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::ITimeService> Time;
    Lazy<Common::ILevelCostProvider> LevelCost;
    Ref<Device::QuillfenData> Attribution;
  };
  explicit MppAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendMppEvent(const Common::Bonus& bonus) const;
  /// Belongs before the grant.
  void SendMppBonusEvent(const Common::Bonus& bonus) const;

 private:
  int LatestLevel() const;

  Needs _use;
};

}  // namespace Features::Store
