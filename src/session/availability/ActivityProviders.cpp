#include "session/availability/ActivityProviders.h"

namespace Common {

BlackoutMaintenanceActivityProvider::BlackoutMaintenanceActivityProvider(Ref<IRepository<UnsyncedData>> device)
    : _device(std::move(device)), _updated(_device->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
        if (reason.Type == UpdateReasonType::BlackoutMaintenance) BlackoutMaintenanceActivityChangedEvent.SafeInvoke();
      })) {}

bool BlackoutMaintenanceActivityProvider::IsBlackoutMaintenanceActive() const {
  auto device = _device->Get();
  return IsBlackoutMaintenancePermanentlyActive || (device && device->IsBlackoutModeActive);
}

void BlackoutMaintenanceActivityProvider::ActivateBlackoutMaintenance() {
  _hasAttempt = false;
  Store(true);
  _logger->Debug("Blackout Mode activated");
}

void BlackoutMaintenanceActivityProvider::DeactivateBlackoutMaintenance() {
  if (IsBlackoutMaintenancePermanentlyActive) {
    return _logger->Debug("Blackout Mode deactivation unavailable, it's permanently active");
  }
  Store(false);
  _logger->Debug("Blackout Mode deactivated");
}

void BlackoutMaintenanceActivityProvider::Store(bool isActive) {
  Update(*_device, [&](auto& data) { data.IsBlackoutModeActive = isActive; }, UpdateReasonType::BlackoutMaintenance);
}

MultipleTabsActivityProvider::MultipleTabsActivityProvider(Ref<IRepository<RuntimeData>> runtime)
    : _runtime(std::move(runtime)),
      _updated(_runtime->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
        if (reason.Type == UpdateReasonType::MultipleTabs) MultipleTabsActivityChangedEvent.SafeInvoke();
      })) {}

bool MultipleTabsActivityProvider::IsSessionBlockedByMultipleTabs() const {
  auto runtime = _runtime->Get();
  return IsMultipleTabsPermanentlyActive || (runtime && runtime->IsMultipleTabsDetected);
}

void MultipleTabsActivityProvider::Store(bool isDetected) {
  Update(*_runtime, [&](auto& data) { data.IsMultipleTabsDetected = isDetected; }, UpdateReasonType::MultipleTabs);
}

}  // namespace Common
