#pragma once
#include <optional>
#include <span>
#include <string>

#include "base/Cancellation.h"
#include "base/EnumNames.h"
#include "base/Task.h"

namespace Corvane::WebSockets {

enum class WebSocketCompressionMode { None, PerMessageDeflate };
enum class WebSocketMessageKind { Text, Binary, Close };
enum class WebSocketConnectionState { None, Connecting, Open, CloseSent, CloseReceived, Closed, Aborted };

/// Any other code is carried as its number.
enum class WebSocketCloseCode {
  NormalClosure = 1000,
  EndpointUnavailable = 1001,
  ProtocolError = 1002,
  InvalidMessageType = 1003,
  Empty = 1005,
  InvalidPayloadData = 1007,
  PolicyViolation = 1008,
  MessageTooBig = 1009,
  MandatoryExtension = 1010,
  InternalServerError = 1011,
};

/// A longer message, packed or unpacked, closes the connection with MessageTooBig.
inline constexpr size_t kLargestMessage = 32 << 20;

struct ExtWebSocketReceiveResult {
  size_t Count = 0;
  WebSocketMessageKind MessageType = WebSocketMessageKind::Binary;
  bool EndOfMessage = false;
  bool IsCompressed = false;  ///< said of every piece of a compressed message
  std::optional<WebSocketCloseCode> CloseStatus = {};
  std::string CloseStatusDescription = {};
};

enum class WebSocketFailureKind {
  General,
  Faulted,
  HeaderError,
  UnsupportedProtocol,
  ConnectionClosedPrematurely,
  InvalidState
};

inline constexpr const char* kUnableToConnect = "Unable to connect to the remote server";

class WebSocketFailure : public Error {
 public:
  /// Says the kind's standard text.
  explicit WebSocketFailure(WebSocketFailureKind kind, std::exception_ptr inner = nullptr);
  WebSocketFailure(WebSocketFailureKind kind, const std::string& message) : Error(message), Kind(kind) {}
  explicit WebSocketFailure(const std::string& message, std::exception_ptr inner = nullptr)
      : Error(message, std::move(inner)) {}
  WebSocketFailureKind Kind = WebSocketFailureKind::General;
};

class WebSocketConnectException : public Error {
  using Error::Error;
};
class WebSocketConnectTimeoutException : public WebSocketConnectException {
  using WebSocketConnectException::WebSocketConnectException;
};
/// The server has refused the upgrade with a status from 400 to 499.
class WebSocketInvalidRequestException : public WebSocketConnectException {
  using WebSocketConnectException::WebSocketConnectException;
};

/// Messages over an open connection: one receive and any number of sends at a time. A token that fires while its
/// operation runs aborts the connection.
class IWebSocket : public IDisposable {
 public:
  virtual WebSocketCompressionMode CompressionMode() const = 0;
  virtual WebSocketConnectionState State() const = 0;
  /// One frame. The bytes are copied before the call returns.
  virtual Task<> SendAsync(std::string_view bytes, WebSocketMessageKind messageType, bool endOfMessage,
                           bool isCompressed, CancellationToken token) = 0;
  /// The next bytes of the present message. The caller keeps the buffer until the task has ended.
  virtual Task<ExtWebSocketReceiveResult> ExtReceiveAsync(std::span<char> buffer, CancellationToken token) = 0;
  /// Sends the close frame and waits for the peer's; data that comes meanwhile is dropped.
  virtual Task<> CloseAsync(WebSocketCloseCode closeStatus, std::string description, CancellationToken token) = 0;
  /// Only sends the close frame.
  virtual Task<> CloseOutputAsync(WebSocketCloseCode closeStatus, std::string description, CancellationToken token) = 0;
  virtual void Abort() = 0;
};

}  // namespace Corvane::WebSockets

template <>
struct EnumRange<Corvane::WebSockets::WebSocketCloseCode> {
  static constexpr int First = 1000, Last = 1011;
};
