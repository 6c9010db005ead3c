/*
 * Binds the messaging service and starts it as the Messaging row of ServicesStart, with the
 * address and proxy of the selected server.
 */
#include "session/push/MessagingInstaller.h"

#include "common/session/Session.h"
#include "session/login/api/ServicesStart.h"
#include "session/push/MessagingService.h"

namespace Common::Messaging {
namespace {

/// The push line lives as long as the game's session.
class MessagingStartController : public Controller<> {
 public:
  MessagingStartController(Ref<MessagingService> messaging, Ref<ServerSideInfo> server)
      : _messaging(std::move(messaging)), _server(std::move(server)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    // Handed to the controller's resources before it starts, so the service is disposed along with
    // the controller.
    Resources().Add(_messaging);
    _messaging->Initialize();
    // Called even if Initialize has left messaging off: the service then keeps the line until the
    // feature is switched on.
    _messaging->Connect({.BaseUrl = _server->SelectedBaseUrl, .Proxy = {_server->ProxyIP, _server->ProxyPort}});
    return {};
  }

  Ref<MessagingService> _messaging;
  Ref<ServerSideInfo> _server;
};

}  // namespace

void InstallMessaging(Container& container) {
  container.Bind(std::make_shared<MessagingLoggerSettings>());
  container.Bind<MessagingService>().As<IMessagingService>().Single();
  container.Bind<MessagingStartController>().Joins<ServicesStart>("Messaging");
}

}  // namespace Common::Messaging
