/*
 * Turns a failure kind into its fixed text and builds a WebSocketFailure from that text, the kind
 * and the inner exception.
 */
#include "net/realtime/websocket/IWebSocket.h"

namespace Corvane::WebSockets {

static const char* StandardTextOf(WebSocketFailureKind kind) {
  using enum WebSocketFailureKind;
  switch (kind) {
    case HeaderError: return "The WebSocket request or response contained unsupported header(s).";
    case UnsupportedProtocol:
      return "The WebSocket request or response operation was called with unsupported protocol(s).";
    case ConnectionClosedPrematurely:
      return "The remote party closed the WebSocket connection without completing the close handshake.";
    case InvalidState:
      return "The WebSocket instance cannot be used for communication because it has been transitioned into an "
             "invalid state.";
    // General and Faulted both end here, as would a new kind without its own case. A Violation of
    // the frame layer therefore says this text and names its close code in the inner exception.
    default:
      return "An internal WebSocket error occurred. Please see the innerException, if present, for more details.";
  }
}

WebSocketFailure::WebSocketFailure(WebSocketFailureKind kind, std::exception_ptr inner)
    : Error(StandardTextOf(kind), std::move(inner)), Kind(kind) {}

}  // namespace Corvane::WebSockets
