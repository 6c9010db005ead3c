#pragma once
#include "base/Event.h"

namespace Common {

/// Whether the device reaches the network.
class IUserOnlineStatusProvider {
 public:
  virtual ~IUserOnlineStatusProvider() = default;
  virtual bool IsOnline() const = 0;
  Event<bool> StatusChanged;
};

}  // namespace Common
