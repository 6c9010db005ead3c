#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "common/settings/DevSettings.h"
#include "common/time/ITimeService.h"
#include "net/platform/DeviceInfo.h"
#include "session/compliance/api/Support.h"
#include "session/login/api/UserService.h"

namespace Features::Compliance {

/// The contact form's address, with what tells the support about player, device and build.
class ServiceNowRequestUrlBuilder {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IDeviceInfo> DeviceInfo;
    Ref<Common::ITimeService> Time;
    Ref<Common::DevSettingsProvider> DevSettings;
    Ref<Common::IClientTypeProvider> ClientType;
    Ref<Common::ILoginState> Login;
  };
  explicit ServiceNowRequestUrlBuilder(Needs needs) : _use(std::move(needs)) {}

  /// May hold the support token: keep it out of the log.
  std::string GetSupportUrl(ContactSupportOrigin origin) const;

 private:
  Needs _use;
};

}  // namespace Features::Compliance
