/*
 * Carries what a client's transports need from the caller to the moment a transport is requested.
 * Needs is filled once and moved into the factory, which reads it in each CreateTransport call.
 */
#pragma once
#include "net/http/HttpInstallers.h"
#include "net/realtime/transports/LongPollingTransport.h"
#include "net/realtime/transports/WebSocketTransport.h"

namespace Messaging {

/// The sender at the bottom of the game's own chain, with nothing around it.
Ref<Http::IHttpService> MakeHttpHandler(const Http::Connection& connection,
                                        const std::optional<Corvane::WebProxy>& proxy = {});

class RequestedTransportFactory : public Corvane::Transports::ITransportFactory {
 public:
  struct Needs {
    Http::Connection Connection;
    Corvane::LogContext LogContext;
    // Goes to web sockets only; long polling is not given it.
    int ConnectionTimeoutMs;
    Ref<Corvane::WebSockets::IHttpCommunicatorObserver> HandshakeObserver = nullptr;
    // Like the handshake observer, unused when Connector is given.
    Ref<Corvane::WebSockets::IWebSocketConnectorObserver> ConnectorObserver = nullptr;
    int ReceiveCancellationDelayMs = Corvane::Transports::WebSocketTransport::kDefaultReceiveCancellationDelayMs;
    Ref<Corvane::WebSockets::IWebSocketConnector> Connector = nullptr;  ///< none: over the system's sockets
  };
  explicit RequestedTransportFactory(Needs needs);
  Ref<Corvane::Transports::ITransport> CreateTransport(Corvane::TransportType preferredTransportType) override;

 private:
  Needs _use;
  // One context for all the long polling transports of this factory.
  Ref<Corvane::CorvaneContext> _context = std::make_shared<Corvane::CorvaneContext>();
};

}  // namespace Messaging
