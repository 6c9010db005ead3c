#pragma once
#include "base/Log.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "net/platform/PlatformTimer.h"

namespace Common {

/// Asks the device every two seconds, and when the game comes back from the background.
class UserOnlineStatusProvider : public IUserOnlineStatusProvider {
 public:
  explicit UserOnlineStatusProvider(Ref<IApplicationLifecycleNotifier> lifecycle);
  bool IsOnline() const override { return _isOnline; }

 private:
  void CheckUserInternetReachability();

  bool _isOnline = false;
  Ref<ILogger> _logger = GetLogger<UserOnlineStatusProvider>();
  PlatformTimer _timer;
  Subscription _paused;
};

}  // namespace Common
