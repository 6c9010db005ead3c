/*
 * Opens a connection by running its steps on one socket: connect, tunnel, TLS, handshake, and last
 * the frame layer on top. The helpers tell the observer of a failed step, save for the kinds they
 * pass on unreported, and throw. Connect then disposes the socket, so the helpers after
 * ConnectInternal need not.
 */
#include "net/realtime/websocket/WebSocketConnector.h"

namespace Corvane::WebSockets {

DefaultWebSocketConnector::DefaultWebSocketConnector(Needs needs) : _use(std::move(needs)) {
  if (!_use.Observer) _use.Observer = std::make_shared<NullWebSocketConnectorObserver>();
}

Task<WebSocketConnectResult> DefaultWebSocketConnector::Connect(Uri uri, CustomClientWebSocketOptions options,
                                                                CancellationToken token) {
  // With a proxy the socket goes to the proxy's host and port, while the tunnel, TLS and handshake
  // still get the target's uri.
  auto& first = options.Proxy() ? options.Proxy()->GetProxy() : uri;
  auto socket = co_await ConnectInternal(first.Host, first.Port, token);
  try {
    if (options.Proxy()) co_await EstablishTunnel(uri, socket, token);
    // Comes after the tunnel, so that TLS is spoken with the target and not with the proxy.
    if (uri.Scheme == "wss") co_await UpgradeToTls(uri, socket, options.ClientCertificates(), token);
    auto response = co_await Handshake(uri, socket, options, token);
    auto webSocket =
        WebSocketFrameLayer::CreateFromStream(socket, {.SubProtocol = response.Subprotocol,
                                                       .Extensions = response.Extensions,
                                                       .KeepAliveIntervalMs = options.KeepAliveIntervalMs()});
    co_return WebSocketConnectResult{webSocket, response.Extensions};
  } catch (...) {
    socket->Dispose();
    throw;
  }
}

Task<Ref<Sockets::ISocket>> DefaultWebSocketConnector::ConnectInternal(std::string host, int port,
                                                                       CancellationToken token) {
  // Thrown as it is when the host resolves to no address; otherwise the loop replaces it, and the
  // last address's failure is what the caller gets.
  auto failure = std::make_exception_ptr(WebSocketFailure(kUnableToConnect));
  auto addresses = co_await _use.Network->Resolve(host, token);
  for (auto& address : addresses) {
    auto socket = _use.Network->CreateSocket();
    auto cancelled = token.Register([socket] { socket->Dispose(); });
    failure = co_await FailureOf(socket->Connect(address, port));
    // Looked at before success, because a token that fired has disposed this socket even if the
    // connect went through. It also keeps the next address from being tried.
    if (token.IsCancelled()) throw CanceledException("Operation canceled", failure);
    if (!failure) co_return socket;
    _use.Observer->Error(WebSocketConnectError::SocketConnectFailed, Format("{}:{}", address, port), failure);
    socket->Dispose();
  }
  std::rethrow_exception(failure);
}

Task<> DefaultWebSocketConnector::EstablishTunnel(Uri uri, Ref<Sockets::ISocket> socket, CancellationToken token) {
  try {
    co_await _use.Communicator->EstablishTunnel(uri, socket, token);
  } catch (const WebSocketFailure&) {
    throw;  // the communicator has reported it
  } catch (...) {
    _use.Observer->Error(WebSocketConnectError::EstablishTunnelFailed, uri.Masked(), std::current_exception());
    throw;
  }
}

Task<> DefaultWebSocketConnector::UpgradeToTls(Uri uri, Ref<Sockets::ISocket> socket,
                                               std::vector<Sockets::ClientCertificate> certificates,
                                               CancellationToken token) {
  auto cancelled = token.Register([socket] { socket->Dispose(); });
  try {
    co_await socket->UpgradeToTls({uri.Host, uri.Port, std::move(certificates)});
  } catch (...) {
    _use.Observer->Error(WebSocketConnectError::UpgradeToSslFailed, uri.Masked(), std::current_exception());
    // A cancellation shows up as some error of the disposed socket; this turns it back into a
    // cancellation.
    token.ThrowIfCancelled();
    throw;
  }
}

Task<HandshakeResponse> DefaultWebSocketConnector::Handshake(Uri uri, Ref<Sockets::ISocket> socket,
                                                             CustomClientWebSocketOptions options,
                                                             CancellationToken token) {
  // A source of its own, so that the catch below can tell the time-out from the caller's
  // cancellation.
  CancellationSource timeout;
  CancelAfterMs(timeout, _use.HandshakeTimeoutMs);
  try {
    co_return co_await _use.Communicator->Handshake(uri, socket, options, GetLinkedToken(token, timeout.Token()));
  } catch (...) {
    auto failure = std::current_exception();
    if (As<WebSocketFailure>(failure) || As<WebSocketInvalidRequestException>(failure)) throw;
    _use.Observer->Error(WebSocketConnectError::HandshakeFailed, uri.Masked(), failure);
    // If both have fired, the time-out wins. The division by 1000. keeps fractions: 1500 ms reads
    // as 1.5 seconds.
    if (!IsCancellation(failure) || !timeout.IsCancelled()) throw;
    throw WebSocketConnectTimeoutException(
        Format("Failed to connect to web socket in {} seconds", _use.HandshakeTimeoutMs / 1000.), failure);
  }
}

}  // namespace Corvane::WebSockets
