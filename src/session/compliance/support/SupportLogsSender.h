#pragma once
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"
#include "net/http/NetworkPackage.h"
#include "session/compliance/support/SupportLog.h"

namespace Features::Compliance {

class SupportServiceLogsSender : public Object {
 public:
  struct Needs {
    Http::AuthorizedHttpService AuthorizedHttp;
    Ref<Http::IHttpService> PlainHttp;
    Ref<Common::ServerSideInfo> Server;
    Ref<Common::ILoginState> Login;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::ITimeService> Time;
  };
  explicit SupportServiceLogsSender(Needs needs) : _use(std::move(needs)) {}

  /// Uploads the events and the end of the log file under the events' group. True when the service has taken both.
  Task<bool> SendLogs(LogsData events);

 private:
  Task<bool> Send(std::string name, std::string json);

  Needs _use;
};

/// Keeps the id of the latest failed call in the device's record, for the contact form.
class LastIncidentIdUpdater : public Object, public Common::IBootstrapInitialize {
 public:
  LastIncidentIdUpdater(Ref<Common::IUserSessionNotifier> session, Ref<Http::NetworkIncidentNotifier> incidents,
                        Ref<Common::IRepository<Common::UnsyncedData>> device)
      : _session(std::move(session)), _incidents(std::move(incidents)), _device(std::move(device)) {}
  Task<> Initialize() override;

 private:
  void Store(const std::string& incidentId);

  Ref<Common::IUserSessionNotifier> _session;
  Ref<Http::NetworkIncidentNotifier> _incidents;
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Subscription _received, _userChanged;
};

}  // namespace Features::Compliance
