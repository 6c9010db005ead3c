#pragma once

#include "base/Event.h"

namespace Features::Missions {

/// The farmer pass, which follows its flag.
class IFarmerPassFacade {
 public:
  virtual ~IFarmerPassFacade() = default;

  virtual void ClaimMissionsRewardsAndSaveProgress() = 0;
  /// The flag is on, and there is a trail with time left.
  virtual bool IsMyTrailReady() = 0;
  /// The trail is ready, and there are missions with time left.
  virtual bool IsReadyToUse() = 0;
  virtual bool IsPremiumAvailable() = 0;
};

class IFarmerPassConfigHandler {
 public:
  virtual ~IFarmerPassConfigHandler() = default;
  /// While it is restricted the pass neither changes nor ends: for a popup that shows it.
  virtual void SetConfigurationUpdateRestrictionTo(bool isRestricted) = 0;
  /// Seconds; below 0 after the end.
  virtual double GetTimeToEnd() const = 0;
};

/// What the parts of the farmer pass tell each other and the screens.
class FarmerPassNotifier : public Object {
 public:
  Event<> ConfigUpdated;  ///< missions were fetched, or the pass's configuration was applied
  Event<> GoldenTicketStatusChanged;
  Event<> BadgeShown, BadgeHidden;
};

}  // namespace Features::Missions
