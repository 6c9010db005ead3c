/*
 * Builds the two analytics events about power-ups and sends them, taking the name of the power-up
 * from the catalogue, so a type without a row there throws before anything is sent.
 */
#include "map/level-start/power-ups/PowerUpEvents.h"

#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"
#include "common/texts/UpperCaseGuid.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"

namespace Features::PowerUps {

using namespace Common;

void PowerUpEvents::SendPurchased(const PowerUpBoughtCostData& purchase) const {
  _analytics->SendAuthorized(_events->Create(PowerUpEventNames::BoosterPurchased)
                                 .With(ImpressionEventFields::AppearanceId, NewUpperCaseGuid())
                                 .With(InfoOf(purchase.PowerUpType).AnalyticsField, purchase.Amount)
                                 .With(PowerUpEventFields::Cost, purchase.CreditsPaid));
}

void PowerUpEvents::SendTutorialShown(PowerUpsType type) const {
  _analytics->SendAuthorized(_events->Create(PowerUpEventNames::BoosterTutorialShown)
                                 .With(PowerUpEventFields::PowerUpType, InfoOf(type).AnalyticsField)
                                 .With(PlayerDataEventFields::ProgressLevel, _progress.LatestLevel().Number()));
}

}  // namespace Features::PowerUps
