#pragma once
#include "base/FrameLoop.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/time/ITimeService.h"
#include "framework/controllers/Controller.h"
#include "net/platform/DeviceInfo.h"

namespace Common {

/// Keeps measuring the boot time, by which the time service notices that the device's clock was set.
class UpdateBootTimeController : public Controller<> {
 public:
  UpdateBootTimeController(Ref<IDeviceInfo> device, Ref<ITimeService> time,
                           Ref<IApplicationLifecycleNotifier> lifecycle)
      : _device(std::move(device)), _time(std::move(time)), _lifecycle(std::move(lifecycle)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override {
    Listen(_lifecycle->ApplicationFocuses, [this](bool) { Measure(); });
    Listen(_lifecycle->ApplicationPauses, [this](bool) { Measure(); });
    return {};
  }
  Task<> Running(CancellationToken token) override {
    constexpr double kPeriod = 0.25;
    while (true) {
      Measure();
      co_await Delay(kPeriod, token);
    }
  }

 private:
  void Measure() { _time->UpdateActualBootTime(_device->GetSystemUptime()); }

  Ref<IDeviceInfo> _device;
  Ref<ITimeService> _time;
  Ref<IApplicationLifecycleNotifier> _lifecycle;
};

}  // namespace Common
