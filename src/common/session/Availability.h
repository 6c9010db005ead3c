#pragma once
#include "base/Event.h"

// The two states in which the client sends nothing to the services.

namespace Common {

/// The services are down for maintenance. The state outlives a restart.
class IBlackoutMaintenanceActivityProvider {
 public:
  virtual ~IBlackoutMaintenanceActivityProvider() = default;
  Event<> BlackoutMaintenanceActivityChangedEvent;
  virtual bool IsBlackoutMaintenanceActive() const = 0;
};

/// The maintenance as the HTTP chain switches it.
class IBlackoutMaintenanceSwitch : public IBlackoutMaintenanceActivityProvider {
 public:
  /// Whether a call may find out if the maintenance is over: one may at each start, and none after Activate.
  virtual bool TryUseDisableBlackoutModeAttempt() = 0;
  /// The call has brought no answer, so another one may.
  virtual void ReturnDisableBlackoutModeAttempt() = 0;
  virtual void ActivateBlackoutMaintenance() = 0;
  virtual void DeactivateBlackoutMaintenance() = 0;
};

/// Another device has taken over the player's session.
class IMultipleTabsActivityProvider {
 public:
  virtual ~IMultipleTabsActivityProvider() = default;
  Event<> MultipleTabsActivityChangedEvent;
  virtual bool IsSessionBlockedByMultipleTabs() const = 0;
  virtual void BlockCurrentSession() = 0;
  virtual void UnblockCurrentSession() = 0;
};

}  // namespace Common
