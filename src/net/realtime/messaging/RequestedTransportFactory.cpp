/*
 * Builds the transport that a connection asks for, a web socket or long polling over the HTTP
 * service. The constructor settles the socket connector once, and the web sockets made later share
 * it, just as the long polling transports share one context.
 */
#include "net/realtime/messaging/RequestedTransportFactory.h"

#include "net/realtime/sockets/AsioNetwork.h"

namespace Messaging {

Ref<Http::IHttpService> MakeHttpHandler(const Http::Connection& connection,
                                        const std::optional<Corvane::WebProxy>& proxy) {
  Http::HttpServiceBuilder builder(connection.Plugin);
  builder.Configuration = connection.Configuration;
  if (proxy) builder.Configuration.Proxy = "http://" + proxy->GetProxy().Authority();
  return builder.Build();
}

RequestedTransportFactory::RequestedTransportFactory(Needs needs) : _use(std::move(needs)) {
  using namespace Corvane::WebSockets;
  // A connector that was handed in is kept; the network and the two observers go only into the one
  // built here.
  if (_use.Connector) return;
  _use.Connector = std::make_shared<DefaultWebSocketConnector>(DefaultWebSocketConnector::Needs{
      Corvane::Sockets::MakeAsioNetwork(_use.Connection.Configuration),
      std::make_shared<HttpCommunicator>(_use.HandshakeObserver, _use.LogContext), _use.ConnectorObserver});
}

Ref<Corvane::Transports::ITransport> RequestedTransportFactory::CreateTransport(
    Corvane::TransportType preferredTransportType) {
  using namespace Corvane::Transports;
  switch (preferredTransportType) {
    case Corvane::TransportType::WebSocket:
      return std::make_shared<WebSocketTransport>(
          std::make_shared<Corvane::WebSockets::CustomClientWebSocket>(_use.Connector), _use.LogContext,
          _use.ConnectionTimeoutMs, _use.ReceiveCancellationDelayMs);
    case Corvane::TransportType::HttpLongPolling:
      // bind_front keeps its own copy of the connection and loses the default argument, so the
      // transport has to pass the proxy itself.
      return std::make_shared<LongPollingTransport>(_context, _use.LogContext,
                                                    std::bind_front(MakeHttpHandler, _use.Connection));
  }
  // Reached by a value that matches neither case.
  throw ArgumentOutOfRange("preferredTransportType", ToText(preferredTransportType));
}

}  // namespace Messaging
