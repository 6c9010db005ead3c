#pragma once
#include "net/realtime/protocols/AbstractProtocol.h"
#include "net/realtime/protocols/StompAcknowledgements.h"

namespace Corvane::Protocols {

struct StompProtocolSettings {
  static constexpr float DefaultHeartbeatTolerance = 0.75f;
  static constexpr int StopHandshakeTimeoutMs = 5000;

  std::string Host, Destination;
  Stomp::StompAcknowledgeMode ClientAckMode;
  Stomp::StompHeartbeatSettings OfferedHeartbeat;
  int HeartbeatCheckIntervalMs;
  float HeartbeatTolerance;
  int HandshakeFrameTimeoutMs;

  /// Whether every SEND asks for a receipt, and every MESSAGE is acknowledged.
  bool ServerAckEnabled() const { return ClientAckMode != Stomp::StompAcknowledgeMode::Auto; }
};

/// The STOMP session: CONNECT, one subscription, acknowledgements, heartbeats and DISCONNECT.
class StompToBinaryProtocol : public AbstractProtocolOverChannel<Stomp::StompFrameBase, Bytes> {
 public:
  StompToBinaryProtocol(ProtocolChannel channel, const LogContext& logContext, StompProtocolSettings settings,
                        Ref<StompMessageHistory> messageHistory);

 private:
  using Frame = Stomp::StompFrameBase;

  Task<> BeforeStart() override;
  Task<> StartHandshake(CancellationToken token) override;
  Task<> StopHandshake(CancellationToken token) override;
  Task<> AfterStop(bool graceful) override;
  Bytes Encode(const Frame& frame) override;
  Frame Decode(Bytes bytes) override;
  Task<> Dispatch(Frame frame) override;
  bool Validate(const Frame& frame) override;
  Task<> OnReceived(Frame frame) override;
  Task<> HandleSendHeartbeatLost() override { return Send(Stomp::StompHeartbeatFrame(), {}); }

  /// Gives the agreed heartbeat.
  Task<Stomp::StompHeartbeatSettings> Connect(CancellationToken token);
  Task<> Subscribe(CancellationToken token);
  /// The first frame of that command, or an ERROR.
  Task<Frame> SendAndWaitForWithTimeout(Frame frame, Stomp::StompCommand expected, CancellationToken token);
  void Expect(std::string_view handshake, Stomp::StompCommand expected, const Frame& reply) const;
  ProtocolException Failure(const std::string& text, std::exception_ptr inner = nullptr) const;
  Task<> DispatchEarlyMessages();
  Task<> DispatchAfterEarlyMessages(Frame frame);

  StompProtocolSettings _settings;
  Ref<StompMessageHistory> _messageHistory;
  Logger _plainLog, _log;
  const std::string _subscriptionId, _subscriptionReceiptId, _disconnectReceiptId;
  Ref<StompAcknowledgeSender> _ackSender;
  bool _hasProtocolErrorOccurred = false;
  // A server may send messages before the subscription's receipt. They wait here, or they would hold up that receipt.
  std::vector<Frame> _earlyMessages;
  std::optional<SharedTask<>> _earlyMessagesDispatched;  // from the end of the handshake on
};

/// A message is a SEND frame on the way out, and a MESSAGE frame on the way in.
class MessageToStompSubProtocol : public AbstractSubProtocol<Message, Stomp::StompFrameBase> {
 public:
  MessageToStompSubProtocol(Ref<IProtocol<Stomp::StompFrameBase>> protocol, LogContext logContext,
                            StompProtocolSettings settings);

 private:
  /// A header that the frame has of itself is an ArgumentError.
  Stomp::StompFrameBase Encode(const Message& message) override;
  Message Decode(Stomp::StompFrameBase frame) override { return {std::move(frame.Body), std::move(frame.Headers)}; }

  StompProtocolSettings _settings;
};

class StompProtocolFactory : public IProtocolFactory {
 public:
  StompProtocolFactory(CorvaneClientSettings clientSettings, Ref<StompMessageHistory> messageHistory,
                       LogContext logContext);
  Ref<IProtocol<Message>> Create(ProtocolChannel channel, const ConnectionRequest& request) override;
  static Stomp::StompAcknowledgeMode GetAcknowledgeMode(DeliveryStrategyType clientAcknowledgeStrategyType);

 private:
  CorvaneClientSettings _clientSettings;
  Ref<StompMessageHistory> _messageHistory;
  Logger _log;
};

}  // namespace Corvane::Protocols
