#pragma once

#include "base/Cancellation.h"
#include "base/Task.h"

namespace Features::Device {

/// The player's switch for the reminders that come while the game isn't in use.
class INotificationSwitch {
 public:
  virtual ~INotificationSwitch() = default;
  virtual bool IsNotificationEnabled() const = 0;
  virtual Task<> RequestChangeNotificationStatus(bool isEnabled, CancellationToken token) = 0;
};

}  // namespace Features::Device
