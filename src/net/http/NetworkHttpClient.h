#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "net/http/ApiServiceBase.h"
#include "net/http/GateDecorators.h"
#include "net/http/INetworkHttpClient.h"

namespace Http {

/// Waits for the login, sends nothing while the device is offline, and bounds each attempt and the whole call.
class NetworkHttpClient : public Object, public INetworkHttpClient {
 public:
  struct Needs {
    AuthorizedHttpService Http;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ILoginState> Login;
    Ref<NetworkIncidentNotifier> Incidents;
    Ref<NetworkLifetime> Lifetime;
  };
  explicit NetworkHttpClient(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<NetworkOutcome> Send(HttpRequest request, ResponseReader read, CancellationToken token,
                            Timeouts timeouts) override;
  Task<HttpResponse> SendWhenLoggedIn(HttpRequest request, CancellationToken token);

  Needs _use;
};

}  // namespace Http
