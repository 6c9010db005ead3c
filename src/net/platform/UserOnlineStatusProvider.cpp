#include "net/platform/UserOnlineStatusProvider.h"

#include "engine/device/Device.h"

namespace Common {

static constexpr double kReachabilityPeriod = 2;

UserOnlineStatusProvider::UserOnlineStatusProvider(Ref<IApplicationLifecycleNotifier> lifecycle)
    : _timer(kReachabilityPeriod, [this] { CheckUserInternetReachability(); }),
      _paused(lifecycle->ApplicationPauses.Subscribe([this](bool isPaused) {
        if (!isPaused) CheckUserInternetReachability();
      })) {
  CheckUserInternetReachability();
  _timer.Start();
}

void UserOnlineStatusProvider::CheckUserInternetReachability() {
  bool isOnline = Engine::Device().FindReachability() != Engine::Reachability::None;
  if (std::exchange(_isOnline, isOnline) == isOnline) return;
  StatusChanged.SafeInvoke(isOnline);
  _logger->Debug(isOnline ? "User is online - True" : "User is online - False");
}

}  // namespace Common
