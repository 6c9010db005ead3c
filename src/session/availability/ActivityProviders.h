#pragma once
#include "base/Log.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/session/Availability.h"

namespace Common {

/// Keeps the maintenance in the device's record.
class BlackoutMaintenanceActivityProvider : public IBlackoutMaintenanceSwitch {
 public:
  explicit BlackoutMaintenanceActivityProvider(Ref<IRepository<UnsyncedData>> device);
  bool IsBlackoutMaintenanceActive() const override;
  bool TryUseDisableBlackoutModeAttempt() override { return std::exchange(_hasAttempt, false); }
  void ReturnDisableBlackoutModeAttempt() override { _hasAttempt = true; }
  void ActivateBlackoutMaintenance() override;
  void DeactivateBlackoutMaintenance() override;

  bool IsBlackoutMaintenancePermanentlyActive = false;  ///< for developers

 private:
  void Store(bool isActive);

  Ref<IRepository<UnsyncedData>> _device;
  Ref<ILogger> _logger = GetLogger("Blackout");
  bool _hasAttempt = true;
  Subscription _updated;
};

/// Keeps the block in the record of this run.
class MultipleTabsActivityProvider : public IMultipleTabsActivityProvider {
 public:
  explicit MultipleTabsActivityProvider(Ref<IRepository<RuntimeData>> runtime);
  bool IsSessionBlockedByMultipleTabs() const override;
  void BlockCurrentSession() override { Store(true); }
  void UnblockCurrentSession() override { Store(false); }

  bool IsMultipleTabsPermanentlyActive = false;  ///< for developers

 private:
  void Store(bool isDetected);

  Ref<IRepository<RuntimeData>> _runtime;
  Subscription _updated;
};

}  // namespace Common
