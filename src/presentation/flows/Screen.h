#pragma once
#include "base/Event.h"

namespace Common {

struct IBlackoutMaintenanceActivityProvider {
  virtual ~IBlackoutMaintenanceActivityProvider() = default;
  Event<> BlackoutMaintenanceActivityChangedEvent;
  virtual bool IsBlackoutMaintenanceActive() const = 0;
};

struct IBadgesAlignerFacade {
  virtual ~IBadgesAlignerFacade() = default;
  /// The badges that come next are placed anew.
  virtual void ClearBadgesAligner() = 0;
};

}  // namespace Common
