#include "store/offers/journey/JourneyService.h"

#include "base/Container.h"
#include "map/hub/api/HubPart.h"
#include "store/offers/OffersInstallers.h"

namespace Features::Offers {

bool JourneyService::TryCollectAllBonuses() {
  if (!_use.Bonuses->HasBonusesByType(Common::BonusType::Journey)) return false;
  GetLogger<IJourneyService>()->Debug("Start collecting all Journey Bonuses");
  for (auto& bonus : _use.Bonuses->PopBonusListByType(Common::BonusType::Journey)) {
    auto rewards = Common::GetRewardsList(bonus);
    _use.Analytics->SendBonusEvent(rewards);
    for (auto& reward : rewards) _use.Finance->Process(reward, {Common::SkuChangeSource::Journey});
    _use.Bonuses->CollectBonus(bonus.Id);
  }
  _use.Save->RequestSave();
  return true;
}

namespace {

class JourneyHubPart : public Hub::HubPart {
 public:
  explicit JourneyHubPart(Ref<IJourneyService> journey) : _journey(std::move(journey)) {}
  void OnRun() override { _journey->TryCollectAllBonuses(); }

 private:
  Ref<IJourneyService> _journey;
};

}  // namespace

void InstallJourney(Container& container) {
  container.Bind<JourneyService>().As<IJourneyService>().Single();
  container.Bind<JourneyAnalytics>().Single();
  container.Bind<JourneyHubPart>().Transient().Joins<Hub::MapHub>();
}

}  // namespace Features::Offers
