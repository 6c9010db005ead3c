/*
 * Declares the sender of power-up analytics, which creates each event with the shared factory and
 * passes it to the stream.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/power-ups/RefundPowerUpController.h"

namespace Features::PowerUps {

/// What the analytics are told about power-ups.
class PowerUpEvents : public Object {
 public:
  PowerUpEvents(Ref<Common::CommonEventFactory> events, Ref<Common::IAnalyticsStream> analytics,
                PlayerProgressNeeds progress)
      : _events(std::move(events)), _analytics(std::move(analytics)), _progress(std::move(progress)) {}

  // Expects the amount and credits of the whole pack, as the purchase state keeps them.
  void SendPurchased(const PowerUpBoughtCostData& purchase) const;
  void SendTutorialShown(PowerUpsType type) const;

 private:
  Ref<Common::CommonEventFactory> _events;
  Ref<Common::IAnalyticsStream> _analytics;
  // Asked for the latest level when a tutorial event is sent, not at construction.
  PlayerProgressNeeds _progress;
};

}  // namespace Features::PowerUps
