/*
 * Leads from a uri and options to a frame layer over a connected socket. Callers await Connect on
 * the interface; the default connector gets its network, communicator and observer through Needs,
 * and the observer hears of a failed step before the exception reaches the caller.
 */
#pragma once
#include "net/realtime/websocket/HttpCommunicator.h"
#include "net/realtime/websocket/WebSocketFrameLayer.h"

namespace Corvane::WebSockets {

struct WebSocketConnectResult {
  Ref<WebSocketFrameLayer> WebSocket;
  // The tokens of the handshake response, the same list from which the frame layer decides whether
  // compression is on.
  std::vector<std::string> Extensions;
};

class IWebSocketConnector {
 public:
  virtual ~IWebSocketConnector() = default;
  /// After a failure no socket stays open.
  virtual Task<WebSocketConnectResult> Connect(Uri uri, CustomClientWebSocketOptions options,
                                               CancellationToken token) = 0;
};

// SocketConnectFailed may come several times in one Connect, once for an address that fails, and a
// later address can still succeed.
enum class WebSocketConnectError { SocketConnectFailed, EstablishTunnelFailed, UpgradeToSslFailed, HandshakeFailed };

class IWebSocketConnectorObserver {
 public:
  virtual ~IWebSocketConnectorObserver() = default;
  // The address is "host:port" for SocketConnectFailed and the masked uri for the other steps.
  virtual void Error(WebSocketConnectError, const std::string& /*address*/, const std::exception_ptr&) {}
};
class NullWebSocketConnectorObserver final : public IWebSocketConnectorObserver {};

/// TCP, the tunnel where there is a proxy, TLS for "wss", then the opening handshake under its time-out.
class DefaultWebSocketConnector : public Object, public IWebSocketConnector {
 public:
  struct Needs {
    Ref<Sockets::INetwork> Network;
    Ref<HttpCommunicator> Communicator;
    // The constructor replaces null with the null observer, so the steps call it unchecked.
    Ref<IWebSocketConnectorObserver> Observer = nullptr;
    // Covers the handshake alone; the earlier steps are bounded by the caller's token.
    int HandshakeTimeoutMs = 15'000;
  };
  explicit DefaultWebSocketConnector(Needs needs);
  Task<WebSocketConnectResult> Connect(Uri uri, CustomClientWebSocketOptions options, CancellationToken token) override;

 private:
  Task<Ref<Sockets::ISocket>> ConnectInternal(std::string host, int port, CancellationToken token);
  Task<> EstablishTunnel(Uri uri, Ref<Sockets::ISocket> socket, CancellationToken token);
  Task<> UpgradeToTls(Uri uri, Ref<Sockets::ISocket> socket, std::vector<Sockets::ClientCertificate> certificates,
                      CancellationToken token);
  Task<HandshakeResponse> Handshake(Uri uri, Ref<Sockets::ISocket> socket, CustomClientWebSocketOptions options,
                                    CancellationToken token);

  Needs _use;
};

}  // namespace Corvane::WebSockets
