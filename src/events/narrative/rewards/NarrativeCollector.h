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

  /// The rewards and the viewing go into one save, so that neither is lost nor paid twice. The meters aren't told.
  void Collect(const Common::RewardList& rewards) const {
    if (!rewards.empty()) {
      _use.Finance->Process(std::make_shared<Common::RewardListContainer>(rewards),
                            Common::SkuChangeSource::NarrativeCollected, false);
    }
    _use.Analytics->SendNarrativeProgressEvent();
    Common::Update(*_use.Record, [](auto& record) { record.EnergyViewed = record.EnergyBalance; });
    _use.Saves->RequestSave();
  }

 private:
  Needs _use;
};

}  // namespace Features::Narrative
