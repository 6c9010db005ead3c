#pragma once
#include "engine/device/Device.h"

namespace Engine {

/// Alerts where the system has none of its own: a window above everything, in the look of the stock art.
class DrawnAlerts : public Object, public IAlerts {
 public:
  Task<AlertAnswer> Show(AlertText text, CancellationToken token) override;
};

}  // namespace Engine
