/*
 * Declares the client side of a WebSocket: an interface that adds options and a connect to
 * IWebSocket, and the class behind it. Options are filled in first, then ConnectAsync obtains the
 * frame layer, and from then on sends, receives and closes are forwarded to it. The forwarding
 * calls go through Inner(), which throws without a usable connection, while the plain queries fall
 * back to an empty answer.
 */
#pragma once
#include "net/realtime/websocket/WebSocketConnector.h"

namespace Corvane::WebSockets {

class IClientWebSocket : public IWebSocket {
 public:
  virtual CustomClientWebSocketOptions& Options() = 0;
  /// Once. Fails with a WebSocketFailure or a WebSocketConnectException, also when it is cancelled.
  virtual Task<> ConnectAsync(Uri uri, CancellationToken token) = 0;
};

/// Connects through its connector, and hands everything else to the frame layer that this gives.
class CustomClientWebSocket : public Object, public IClientWebSocket {
 public:
  explicit CustomClientWebSocket(Ref<IWebSocketConnector> connector) : _connector(std::move(connector)) {}

  CustomClientWebSocketOptions& Options() override { return _options; }
  Task<> ConnectAsync(Uri uri, CancellationToken token) override;

  WebSocketCompressionMode CompressionMode() const override;
  WebSocketConnectionState State() const override;
  std::optional<std::string> SubProtocol() const { return _inner ? _inner->SubProtocol() : std::nullopt; }
  std::optional<WebSocketCloseCode> CloseStatus() const { return _inner ? _inner->CloseStatus() : std::nullopt; }
  std::string CloseStatusDescription() const { return _inner ? _inner->CloseStatusDescription() : ""; }

  Task<> SendAsync(std::string_view bytes, WebSocketMessageKind messageType, bool endOfMessage, bool isCompressed,
                   CancellationToken token) override {
    // This is no coroutine, so a failure of Inner() leaves the call itself and not the returned
    // task.
    return Inner().SendAsync(bytes, messageType, endOfMessage, isCompressed, std::move(token));
  }
  Task<ExtWebSocketReceiveResult> ExtReceiveAsync(std::span<char> buffer, CancellationToken token) override {
    return Inner().ExtReceiveAsync(buffer, std::move(token));
  }
  Task<> CloseAsync(WebSocketCloseCode closeStatus, std::string description, CancellationToken token) override {
    return Inner().CloseAsync(closeStatus, std::move(description), std::move(token));
  }
  Task<> CloseOutputAsync(WebSocketCloseCode closeStatus, std::string description, CancellationToken token) override {
    return Inner().CloseOutputAsync(closeStatus, std::move(description), std::move(token));
  }
  void Abort() override;
  void Dispose() override;

 private:
  void ThrowIfDisposed() const;
  /// Fails unless the client is connected.
  WebSocketFrameLayer& Inner() const;

  Ref<IWebSocketConnector> _connector;
  CustomClientWebSocketOptions _options;
  // Null until ConnectAsync succeeds. Dispose keeps the reference, so the state and the close
  // status can still be read afterwards.
  Ref<WebSocketFrameLayer> _inner;
  // Neither flag is ever reset: a client that has failed or been disposed can't connect again.
  bool _isStarted = false, _isDisposed = false;
};

}  // namespace Corvane::WebSockets
