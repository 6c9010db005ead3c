/*
 * Keeps the analytics session ID in the device record and renews it on request or after a long
 * absence. Initialize subscribes to focus changes; a loss of focus stores the time, and the next
 * gain compares it with the present.
 */
#pragma once
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/ITimeService.h"
#include "session/login/api/ServicesStart.h"

namespace Common {

/// A session of analytics also begins when the player comes back after half an hour.
class ClientSessionController : public IClientSessionController, public IBootstrapInitialize {
 public:
  // Half an hour in seconds. The limit itself counts: focus lost at 1000 and regained at 2800
  // gives a new ID, regained at 2799 it keeps the old one.
  static constexpr double kClientSessionDurationSec = 1800;

  ClientSessionController(Ref<IRepository<UnsyncedData>> device, Ref<ITimeService> time,
                          Ref<IApplicationLifecycleNotifier> lifecycle)
      : _device(std::move(device)), _time(std::move(time)), _lifecycle(std::move(lifecycle)) {}

  Task<> Initialize() override {
    _focuses =
        _lifecycle->ApplicationFocuses.Subscribe([this](bool isFocused) { TryUpdateClientSessionID(isFocused); });
    return {};
  }
  void RegenerateClientSessionID() override {
    // Writes through the repository's Update, so that readers of the device record get the new ID.
    Update(*_device, [](UnsyncedData& device) { device.ClientSessionID = NewUpperCaseGuid(); });
  }

 private:
  void TryUpdateClientSessionID(bool isFocused) {
    double now = _time->GetCurrentTime();
    if (!isFocused) {
      _timeBeforePause = now;
    } else if (now - _timeBeforePause >= kClientSessionDurationSec) {
      RegenerateClientSessionID();
    }
  }

  Ref<IRepository<UnsyncedData>> _device;
  Ref<ITimeService> _time;
  Ref<IApplicationLifecycleNotifier> _lifecycle;
  double _timeBeforePause = 0;
  // Held as a field because the callback captures this: the subscription must not outlive the
  // controller.
  Subscription _focuses;
};

}  // namespace Common
