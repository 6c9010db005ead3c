#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/WheelRecords.h"
#include "common/player/repositories/SaveNotifier.h"
#include "session/bonuses/api/IBonusService.h"
#include "store/shop/promo/MppAnalytics.h"

namespace Features::Store {

/// The make-purchase promo: a bonus that the server gives for a purchase.
class MppService : public Object {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IBonusService> Bonuses;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRepository<Common::LuckyWheelData>> Wheels;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<MppAnalytics> Analytics;
  };
  explicit MppService(Needs needs) : _use(std::move(needs)) {}

  /// None while the promo is off. A first bonus without goods is collected, and is none too.
  std::optional<Common::Bonus> TryGetFirstAvailableBonus();
  static Common::RewardsData RewardsOf(const Common::Bonus& bonus);
  /// Grants the goods or the wheel, without moving the meters.
  void CollectBonuses(const Common::Bonus& bonus);

 private:
  Needs _use;
};

}  // namespace Features::Store
