#include "store/piggy/service/PiggyFacade.h"

#include "store/piggy/api/PiggyFlags.h"

namespace Features::Piggy {

PiggyOnMapState LookOnMap(const IPiggyFacade& piggy, const PiggyProgressData& record) {
  if (!piggy.IsPiggyActive()) return PiggyOnMapState::Sleeping;
  return record.IsCapReached && record.HasPlayerSeenFatPiggy ? PiggyOnMapState::Fat : PiggyOnMapState::Slim;
}

bool PiggyFacade::IsPiggyFeatureEnabled() const { return _flags->IsActiveFeature(Common::FeaturesID::Piggy); }

bool PiggyFacade::IsPiggyFreemiumFeatureEnabled() const {
  return _flags->IsActiveFeature(Common::FeaturesID::PiggyFreemium);
}

bool PiggyFacade::IsPiggyActive() const {
  auto record = _progress->Get();
  auto now = Now();
  return record->StartTimestamp < now && now < record->EndTimestamp;
}

bool PiggyFacade::CanPiggyAppearOnLevelEnd() const {
  return IsPiggyFeatureEnabled() && LookOnMap(*this, *_progress->Get()) == PiggyOnMapState::Slim;
}

bool PiggyFacade::ShouldPiggyAppearOnMap() const {
  return IsPiggyFeatureEnabled() && (_progress->Get()->HadActivePiggy || IsPiggyActive());
}

void PiggyFacade::ValidateCacheAfterCollectedFreemium() {
  if (IsPiggyFreemiumReady()) Common::Update(*_progress, [](auto& record) { record.IsFreemiumReady = false; });
}

}  // namespace Features::Piggy
