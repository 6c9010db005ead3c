#pragma once

namespace Common {

struct IBlackoutMaintenanceActivityProvider {
  virtual ~IBlackoutMaintenanceActivityProvider() = default;
  virtual bool IsBlackoutMaintenanceActive() const = 0;
};

struct IBadgesAlignerFacade {
  virtual ~IBadgesAlignerFacade() = default;
  /// The badges that come next are placed anew.
  virtual void ClearBadgesAligner() = 0;
};

}  // namespace Common
