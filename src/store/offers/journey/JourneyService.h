#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/SaveNotifier.h"
#include "session/bonuses/api/IBonusService.h"
#include "store/offers/api/IJourneyService.h"
#include "store/offers/journey/JourneyAnalytics.h"

namespace Features::Offers {

class JourneyService : public Object, public IJourneyService {
 public:
  struct Needs {
    Ref<Common::IBonusService> Bonuses;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<JourneyAnalytics> Analytics;
  };
  explicit JourneyService(Needs needs) : _use(std::move(needs)) {}

  bool TryCollectAllBonuses() override;

 private:
  Needs _use;
};

}  // namespace Features::Offers
