#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/migration/PlayerDataMigrator.h"
#include "common/player/records/UnsyncedData.h"
#include "common/startup/Initialize.h"
#include "net/platform/DeviceInfo.h"
#include "session/login/api/LoginEvents.h"

// Each of these events is posted at once.

namespace Common {

class LoginEventSender : public ILoginEventSender, public IBootstrapInitialize {
 public:
  struct Needs {
    Ref<IAnalyticsStream> Stream;
    Ref<CommonEventFactory> Events;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IDeviceInfo> DeviceInfo;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
  };
  explicit LoginEventSender(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void SendLoginStartedEvent(AuthState auth, AuthReason reason) override;
  void SendLoginSuccessEvent(const std::string& previousUserId, LoginType loginType) override;
  void TrySendLoginErrorEvent(const Response& response, LoginType loginType) override;

 private:
  EventStream::Event Create(const char* name) const;
  void SendLoginDisabledEvent(const char* reason) const;

  Needs _use;
  Subscription _quit;
};

class ForceLinkEventSender : public IForceLinkEventSender {
 public:
  struct Needs {
    Ref<IAnalyticsStream> Stream;
    Ref<CommonEventFactory> Events;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IPlayerDataMigratorNotifier> Migrator;
  };
  explicit ForceLinkEventSender(Needs needs) : _use(std::move(needs)) {}

  void SendForceLinkSuccessEvent() override;
  void SendForceLinkFailedEvent(bool isStandaloneLinked, bool isInstallationTokenLinked) override;
  void SendForceLinkSkipped() override;

 private:
  void Send(EventStream::Event event) const;

  Needs _use;
};

}  // namespace Common
