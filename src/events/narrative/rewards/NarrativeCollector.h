#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/SaveNotifier.h"
#include "events/narrative/NarrativeAnalytics.h"

namespace Features::Narrative {

/// Settles the pieces that wait.
class NarrativeCollector : public Object {
 public:
  struct Needs {
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<NarrativeAnalytics> Analytics;
    Ref<Common::IRequestSaveNotifier> Saves;
  };
  explicit NarrativeCollector(Needs needs) : _use(std::move(needs)) {}

  /// The rewards and the viewing go into one save, so that neither is lost nor paid twice. The meters are told only if
  /// nothing else shows the rewards. `placed` is the energy that the picture shows; a piece that has come meanwhile
  /// waits for the next opening.
  void Collect(const Common::RewardList& rewards, int placed, bool tellsMeters = false) const {
    if (!rewards.empty()) {
      _use.Finance->Process(std::make_shared<Common::RewardListContainer>(rewards),
                            Common::SkuChangeSource::NarrativeCollected, tellsMeters);
    }
    placed = std::min(placed, _use.Record->Get()->EnergyBalance);  // the next event may have begun
    _use.Analytics->SendNarrativeProgressEvent(placed);
    Common::Update(*_use.Record, [placed](auto& record) { record.EnergyViewed = placed; });
    _use.Saves->RequestSave();
  }

 private:
  Needs _use;
};

}  // namespace Features::Narrative
