#pragma once
#include "base/AsyncSemaphore.h"
#include "net/realtime/shared/AsyncCondition.h"
#include "net/realtime/sockets/Stream.h"
#include "net/realtime/websocket/Frames.h"
#include "net/realtime/websocket/IWebSocket.h"

namespace Corvane::WebSockets {

/// Frames, pings and the closing handshake over a stream whose opening handshake is done. It marks and reports
/// compressed messages, and leaves the compressing to its caller. A frame that breaks the rules is answered with a
/// close frame, and fails the receive.
class WebSocketFrameLayer : public Object, public IWebSocket {
 public:
  struct Setup {
    bool IsServer = false;
    std::optional<std::string> SubProtocol = {};
    std::vector<std::string> Extensions = {};
    int KeepAliveIntervalMs = 0;  ///< between pings; 0 or kInfinite: none
  };
  static Ref<WebSocketFrameLayer> CreateFromStream(Ref<Sockets::IStream> stream, Setup setup);
  static bool IsDeflateOn(const std::vector<std::string>& extensions);
  WebSocketFrameLayer(Ref<Sockets::IStream> stream, Setup setup);

  WebSocketCompressionMode CompressionMode() const override;
  WebSocketConnectionState State() const override { return _state; }
  const std::optional<std::string>& SubProtocol() const { return _setup.SubProtocol; }
  /// The code in the peer's close frame.
  std::optional<WebSocketCloseCode> CloseStatus() const { return _closeStatus; }
  const std::string& CloseStatusDescription() const { return _closeDescription; }

  Task<> SendAsync(std::string_view bytes, WebSocketMessageKind messageType, bool endOfMessage, bool isCompressed,
                   CancellationToken token) override;
  Task<ExtWebSocketReceiveResult> ExtReceiveAsync(std::span<char> buffer, CancellationToken token) override;
  Task<> CloseAsync(WebSocketCloseCode closeStatus, std::string description, CancellationToken token) override;
  Task<> CloseOutputAsync(WebSocketCloseCode closeStatus, std::string description, CancellationToken token) override;
  void Abort() override;
  void Dispose() override;

 private:
  void RequireState(std::initializer_list<WebSocketConnectionState> allowed) const;
  Task<> SendFrame(FrameHeader header, std::string_view payload, CancellationToken token = {});
  Task<> SendClose(WebSocketCloseCode code, std::string description, CancellationToken token);
  Task<> KeepAlive();

  Task<ExtWebSocketReceiveResult> Receive(std::span<char> buffer);
  Task<> ReadAll(std::span<char> buffer);
  Task<FrameHeader> ReadHeader();
  void BeginDataFrame(const FrameHeader& header);
  Task<> HandleControlFrame(FrameHeader header);
  void TakeCloseFrame(std::string_view payload);
  Task<> WaitForServerToClose();

  Ref<Sockets::IStream> _stream;
  const Setup _setup;
  const bool _isDeflateOn;
  WebSocketConnectionState _state = WebSocketConnectionState::Open;
  CancellationSource _disposed;

  AsyncSemaphore _sendLock;
  int _sendsUnderWay = 0;
  bool _isSendingMessage = false;  // the last frame sent was not its message's last
  bool _isCloseSent = false;

  AsyncCondition _isNotReceiving{true};
  FrameHeader _frame;  // the last data frame, with the opcode and the compressed bit of its message
  std::uint64_t _unread = 0, _messageLength = 0;
  Utf8Check _text;
  std::optional<WebSocketCloseCode> _closeStatus;
  std::string _closeDescription;
};

}  // namespace Corvane::WebSockets
