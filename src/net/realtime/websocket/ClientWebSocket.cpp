/*
 * Runs a client's single connection attempt and guards the frame layer that comes out of it.
 * ConnectAsync claims the start, freezes the options and waits for the connector, and what it
 * stores in _inner then serves the state and message calls. Abort and Dispose can come during that
 * wait, so the disposed flag is looked at again once the connector has answered.
 */
#include "net/realtime/websocket/ClientWebSocket.h"

namespace Corvane::WebSockets {

Task<> CustomClientWebSocket::ConnectAsync(Uri uri, CancellationToken token) {
  if (uri.Scheme != "ws" && uri.Scheme != "wss") {
    throw ArgumentError("Only Uris starting with 'ws://' or 'wss://' are supported.", "uri");
  }
  ThrowIfDisposed();
  // Claimed before the first co_await, so a second call fails while the first still waits and also
  // after it has failed.
  if (std::exchange(_isStarted, true)) throw InvalidOperation("The WebSocket has already been started.");
  _options.SetToReadOnly();
  auto cancelled = token.Register([this] { Abort(); });
  try {
    auto result = co_await _connector->Connect(std::move(uri), _options, token);
    for (auto& extension : result.Extensions) _options.AddNegotiatedExtension(extension);
    _inner = result.WebSocket;
    // A Dispose during the wait found no _inner to close, so the late socket is ended here, and
    // the throw passes through the catch below.
    if (_isDisposed) _inner->Abort();
    ThrowIfDisposed();
  } catch (...) {
    auto failure = std::current_exception();
    if (As<WebSocketConnectException>(failure) || As<WebSocketFailure>(failure)) throw;
    throw WebSocketFailure(kUnableToConnect, failure);
  }
}

WebSocketCompressionMode CustomClientWebSocket::CompressionMode() const {
  return _inner ? _inner->CompressionMode() : WebSocketCompressionMode::None;
}

WebSocketConnectionState CustomClientWebSocket::State() const {
  if (_inner) return _inner->State();
  return _isStarted || _isDisposed ? WebSocketConnectionState::Closed : WebSocketConnectionState::None;
}

void CustomClientWebSocket::Abort() {
  // Must come before Dispose, which sets the flag that is tested here.
  if (_inner && !_isDisposed) _inner->Abort();
  Dispose();
}

void CustomClientWebSocket::Dispose() {
  if (!std::exchange(_isDisposed, true) && _inner) _inner->Dispose();
}

void CustomClientWebSocket::ThrowIfDisposed() const {
  if (_isDisposed) throw ObjectDisposed("Corvane.WebSockets.CustomClientWebSocket");
}

WebSocketFrameLayer& CustomClientWebSocket::Inner() const {
  ThrowIfDisposed();
  if (!_inner) throw InvalidOperation("The WebSocket is not connected.");
  return *_inner;
}

}  // namespace Corvane::WebSockets
