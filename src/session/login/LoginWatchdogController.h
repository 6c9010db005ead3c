#pragma once
#include "base/Container.h"
#include "common/analytics/IGameEventStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/session/Session.h"
#include "session/login/LoginRetryController.h"

namespace Common {

/// Logs in whenever the player is online and not logged in, with pauses that grow.
class LoginWatchdogController : public Controller<> {
 public:
  struct Needs {
    Factory<LoginRetryController> Retry;
    Ref<ILoginState> Login;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRepository<RuntimeData>> Runtime;
    Ref<IGameEventStream> GameEvents;
  };
  explicit LoginWatchdogController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  double GetWaitTimeout() const;
  Task<> WaitTimeOut(CancellationToken token);
  Task<> TryToLogin(CancellationToken token);

  Needs _use;
  int _connectAttempt = 0;
  bool _wasTooYoung = false;
};

}  // namespace Common
