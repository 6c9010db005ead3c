#pragma once
#include "base/SharedTask.h"
#include "net/realtime/transports/Compression.h"
#include "net/realtime/transports/Transport.h"
#include "net/realtime/websocket/ClientWebSocket.h"

namespace Corvane::Transports {

/// Each payload is one WebSocket message. The end of either loop ends the other.
class WebSocketTransport : public TransportBase {
 public:
  static constexpr int kDefaultReceiveCancellationDelayMs = 5000;

  /// The delay is how long a graceful stop waits for the server's close frame.
  WebSocketTransport(Ref<WebSockets::IClientWebSocket> webSocket, LogContext logContext, int connectionTimeoutMs,
                     int receiveCancellationDelayMs = kDefaultReceiveCancellationDelayMs);

  Corvane::TransportType TransportType() const override { return Corvane::TransportType::WebSocket; }
  Task<> Stop(bool graceful) override;

 private:
  using CloseCode = WebSockets::WebSocketCloseCode;

  Task<> InternalStart(CancellationToken token) override;
  Task<> Connect(CancellationToken token);
  void TakeNegotiatedCompression();
  [[noreturn]] void FailToConnect(const std::string& address, const std::exception_ptr& failure);

  Task<> Run();
  Task<> ReceiveLoop();
  /// None when the server has closed.
  Task<std::optional<Bytes>> ReceiveMessage(SelectiveDeflateMessageAccumulator& accumulator);
  Task<> SendLoop();
  Task<> SendJobs();
  Task<> CloseWebSocket(bool graceful, CloseCode code = CloseCode::NormalClosure);
  void TriggerCancel(bool graceful);

  Ref<WebSockets::IClientWebSocket> _webSocket;
  int _connectionTimeoutMs, _receiveCancellationDelayMs;
  CancellationSource _transportCts, _receiveCts;
  DeflateSettings _incomingDeflate, _outgoingDeflate;
  std::optional<SharedTask<>> _running;
  bool _isCloseOutputCalled = false, _isStopped = false;
};

}  // namespace Corvane::Transports
