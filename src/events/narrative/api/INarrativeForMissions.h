#pragma once

#include <string>

#include "base/Event.h"
#include "common/rewards/Transactions.h"

namespace Features::Narrative {

/// What the missions, which feed the story puzzle, need of it besides Common::INarrativeEnergy.
class INarrativeForMissions {
 public:
  virtual ~INarrativeForMissions() = default;

  /// The puzzle has room for energy again.
  Event<> RestoreNarrativesRequested;

  virtual bool IsFeatureLoaded() const = 0;
  virtual double TimeToEndSeconds() const = 0;
  virtual void RequestNarrativeEnergyCollectedEvent(const Common::RewardList& rewards, const std::string& missionId,
                                                    const std::string& bonusEventUid) = 0;
};

}  // namespace Features::Narrative
