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
  JourneyHubPart(Ref<IJourneyService> journey, Ref<Common::IBonusService> bonuses)
      : _journey(std::move(journey)), _bonuses(std::move(bonuses)) {}
  void OnRun() override { _journey->TryCollectAllBonuses(); }
  /// The map asks for them when it is entered, and may be idle before a phone has the answer.
  void Subscribe() override {
    Listen(_bonuses->OnBonusesUpdated, [this] { _journey->TryCollectAllBonuses(); });
  }

 private:
  Ref<IJourneyService> _journey;
  Ref<Common::IBonusService> _bonuses;
};

}  // namespace

void InstallJourney(Container& container) {
  container.Bind<JourneyService>().As<IJourneyService>().Single();
  container.Bind<JourneyAnalytics>().Single();
  container.Bind<JourneyHubPart>().Transient().Joins<Hub::MapHub>();
}

}  // namespace Features::Offers
