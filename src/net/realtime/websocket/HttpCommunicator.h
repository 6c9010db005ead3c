#pragma once
#include "net/realtime/shared/Logging.h"
#include "net/realtime/websocket/ClientWebSocketOptions.h"
#include "net/realtime/websocket/IWebSocket.h"

namespace Corvane::WebSockets {

enum class HttpTunnelError { EmptyStatusLine, WrongStatusLine };
enum class HttpHandshakeError {
  EmptyStatusLine,
  WrongStatusLine,
  MalformedHeader,
  UnsupportedProtocol,
  MissingHeader,
  InvalidHeader,
  InvalidState
};

/// Told before the failure that it reports.
class IHttpCommunicatorObserver {
 public:
  virtual ~IHttpCommunicatorObserver() = default;
  virtual void TunnelError(HttpTunnelError, const std::string& /*message*/) {}
  virtual void HandshakeError(HttpHandshakeError, const std::string& /*message*/) {}
};
class NullHttpCommunicatorObserver final : public IHttpCommunicatorObserver {};

struct HandshakeResponse {
  std::optional<std::string> Subprotocol;
  std::vector<std::string> Extensions;  ///< an extension and each of its parameters are tokens of their own
};

/// What is spoken in HTTP before the first frame. A cancellation disposes the stream.
class HttpCommunicator : public Object {
 public:
  HttpCommunicator(Ref<IHttpCommunicatorObserver> observer, LogContext logContext);

  /// Asks the proxy at the other end of the stream for a tunnel to the address.
  Task<> EstablishTunnel(Uri uri, Ref<Sockets::IStream> stream, CancellationToken token);
  Task<HandshakeResponse> Handshake(Uri uri, Ref<Sockets::IStream> stream, CustomClientWebSocketOptions options,
                                    CancellationToken token);
  /// What the server must answer to a key.
  static std::string AcceptOf(const std::string& secKey);

 private:
  struct RequiredHeader {
    std::string Name, Value;
    bool IsFound = false;
  };
  void CheckTunnelStatus(const std::string& line) const;
  void CheckUpgradeStatus(const std::string& line) const;
  void ValidateAndTrackHeader(RequiredHeader& required, std::string_view name, std::string_view value) const;
  void TakeHeader(HandshakeResponse& response, const std::vector<std::string>& subProtocols, std::string_view name,
                  std::string_view value) const;
  [[noreturn]] void Refuse(HttpHandshakeError error, const std::string& message, const WebSocketFailure& failure) const;

  Ref<IHttpCommunicatorObserver> _observer;
  Logger _log;
};

}  // namespace Corvane::WebSockets
