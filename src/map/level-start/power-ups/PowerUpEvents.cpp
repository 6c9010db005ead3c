#include "map/level-start/power-ups/PowerUpEvents.h"

#include "base/Guid.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"

namespace Features::PowerUps {

using namespace Common;

void PowerUpEvents::SendPurchased(const PowerUpBoughtCostData& purchase) const {
  auto appearance = NewGuid();
  for (auto& letter : appearance) letter = char(std::toupper(letter));
  _analytics->SendAuthorized(_events->Create(PowerUpEventNames::BoosterPurchased)
                                 .With("appearance_id", appearance)
                                 .With(InfoOf(purchase.PowerUpType).AnalyticsField, purchase.Amount)
                                 .With(PowerUpEventFields::Cost, purchase.CreditsPaid));
}

void PowerUpEvents::SendTutorialShown(PowerUpsType type) const {
  _analytics->SendAuthorized(_events->Create(PowerUpEventNames::BoosterTutorialShown)
                                 .With(PowerUpEventFields::PowerUpType, InfoOf(type).AnalyticsField)
                                 .With("progress_level", _progress.LatestLevel().Number()));
}

}  // namespace Features::PowerUps
