#pragma once
#include "events/narrative/NarrativeAnalytics.h"
#include "events/narrative/NarrativeAssets.h"
#include "events/narrative/api/INarrativeForMissions.h"

namespace Features::Narrative {

/// Answers the rules of the missions, which pay the energy.
class NarrativeMissionsLink : public Object, public INarrativeForMissions {
 public:
  struct Needs {
    Ref<NarrativeAssetHolder> Holder;
    Ref<NarrativeStateProvider> State;
    Ref<NarrativeEventDataProvider> Event;
    Ref<NarrativeAnalytics> Analytics;
  };
  explicit NarrativeMissionsLink(Needs needs) : _use(std::move(needs)) {}

  /// Also away from the map: a mission that is claimed in the glade keeps its piece.
  bool IsFeatureLoaded() const override { return _use.State->IsFeatureFlagEnabled() && _use.Holder->IsAvailable(); }
  double TimeToEndSeconds() const override { return _use.Event->TimeToEndSeconds(); }
  void RequestNarrativeEnergyCollectedEvent(const Common::RewardList& rewards, const std::string& missionId,
                                            const std::string& bonusEventUid) override {
    int amount = 0;
    for (auto& reward : rewards) {
      auto* counted = dynamic_cast<Common::RewardWithAmount*>(reward.get());
      if (counted && counted->Kind == Common::RewardSkuId::NarrativeEnergy) amount += counted->Amount;
    }
    _use.Analytics->SendNarrativeEnergyCollectedEvent(amount, missionId, bonusEventUid);
  }

 private:
  Needs _use;
};

}  // namespace Features::Narrative
