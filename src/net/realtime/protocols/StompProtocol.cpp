/*
 * Runs a STOMP session over a byte channel and turns application messages into frames and back.
 * The factory stacks the message layer on the session layer and gives both the same settings, so
 * receipts are asked for exactly when messages are acknowledged. Starting sends CONNECT, then
 * SUBSCRIBE, and sets up heartbeats and the delivery of messages after both are answered. Stopping
 * silences the acknowledgement sender before DISCONNECT. The message history comes from the
 * factory and outlives a single connection, so a message repeated after a reconnect is still
 * recognised.
 */
#include "net/realtime/protocols/StompProtocol.h"

#include "base/Guid.h"
#include "net/realtime/protocols/StompFrameConverter.h"

namespace Corvane::Protocols {

using namespace Stomp;

// The ids are new for each protocol object, so a receipt can be matched to the frame that asked
// for it. The history is shared with other sessions. _log starts as a copy of _plainLog, which
// must therefore be declared before it.
StompToBinaryProtocol::StompToBinaryProtocol(ProtocolChannel channel, const LogContext& logContext,
                                             StompProtocolSettings settings, Ref<StompMessageHistory> messageHistory)
    : AbstractProtocolOverChannel(std::move(channel), logContext, StompProtocolSettings::StopHandshakeTimeoutMs),
      _settings(std::move(settings)),
      _messageHistory(std::move(messageHistory)),
      _plainLog("StompToBinaryProtocol", logContext),
      _log(_plainLog),
      _subscriptionId(NewGuid()),
      _subscriptionReceiptId(NewGuid()),
      _disconnectReceiptId(NewGuid()) {}

// Starting and stopping

Task<> StompToBinaryProtocol::BeforeStart() {
  // The connection id is not known to the constructor, so the log that carries it is made here.
  _log = _plainLog.About(ConnectionId());
  // In Auto mode _ackSender stays null, and the other methods take that as "no acknowledgements".
  // It has to exist before the handshake, because messages can arrive ahead of the subscription's
  // receipt.
  if (_settings.ServerAckEnabled()) {
    // The bound Send holds a plain this pointer, so the sender must be stopped before this object
    // goes; AfterStop sees to that.
    _ackSender = std::make_shared<StompAcknowledgeSender>(StompAcknowledgeSender::Needs{
        std::bind_front(&StompToBinaryProtocol::Send, this), _log, _subscriptionId, _settings.ClientAckMode});
    _ackSender->Start();
  }
  return AbstractProtocolOverChannel::BeforeStart();
}

Task<> StompToBinaryProtocol::StartHandshake(CancellationToken token) {
  auto heartbeat = co_await Connect(token);
  _log.Info("Negotiated heartbeat settings {}", heartbeat.ToString());
  co_await Subscribe(token);
  // Receive comes before send here, the reverse of StompHeartbeatSettings. Both are ints, so a
  // swap would still compile.
  SetupHeartbeat({heartbeat.ReceiveIntervalMs, heartbeat.SendIntervalMs, _settings.HeartbeatTolerance,
                  _settings.HeartbeatCheckIntervalMs});
  // The task is stored and not awaited, so slow message handlers don't delay the end of the start.
  // From here on Dispatch stops queueing messages and makes them wait for this task.
  _earlyMessagesDispatched.emplace(DispatchEarlyMessages());
}

Task<StompHeartbeatSettings> StompToBinaryProtocol::Connect(CancellationToken token) {
  StompConnectFrame frame;
  frame.SetAcceptVersion(StompVersion::Version_1_2);
  frame.SetHost(_settings.Host);
  frame.SetHeartbeat(_settings.OfferedHeartbeat);
  StompConnectedFrame reply;
  try {
    reply = StompConnectedFrame(co_await SendAndWaitForWithTimeout(frame, StompCommand::Connected, token));
  } catch (const OperationCanceled&) {
    _plainLog.Debug("Handshake has been cancelled");
    throw;
  } catch (...) {
    throw Failure("Start handshake failed during connect", std::current_exception());
  }
  // The wait ends on an ERROR too, and wrapping the reply keeps the command that arrived, so it
  // still has to be checked. This stands outside the try so that its message is not wrapped in
  // another.
  Expect("Start", StompCommand::Connected, reply);
  if (!reply.Session()) throw Failure("Start handshake failed. No 'session' header present in Connected frame");
  co_return _settings.OfferedHeartbeat.NegotiateWith(reply.Heartbeat());
}

// Unlike in Connect, a timeout or cancellation is wrapped here as a failure during subscribe.
Task<> StompToBinaryProtocol::Subscribe(CancellationToken token) {
  StompSubscribeFrame frame;
  frame.SetAcknowledgeMode(_settings.ClientAckMode);
  frame.SetDestination(_settings.Destination);
  frame.SetSubscriptionId(_subscriptionId);
  frame.SetReceipt(_subscriptionReceiptId);
  StompReceiptFrame reply;
  try {
    reply = StompReceiptFrame(co_await SendAndWaitForWithTimeout(frame, StompCommand::Receipt, token));
  } catch (...) {
    throw Failure("Start handshake failed during subscribe", std::current_exception());
  }
  Expect("Start", StompCommand::Receipt, reply);
  // The wait accepts the first RECEIPT whatever its id, so the id is compared here; a foreign one
  // fails the start and is not skipped.
  if (reply.ReceiptId() == _subscriptionReceiptId) co_return;
  throw Failure(Format("Start handshake failed. Invalid receiptId. Expected {}, got {}", _subscriptionReceiptId,
                       reply.ReceiptId()));
}

Task<> StompToBinaryProtocol::StopHandshake(CancellationToken token) {
  // A STOMP server closes the connection after an ERROR, so a DISCONNECT would get no receipt.
  if (_hasProtocolErrorOccurred) co_return;
  if (_ackSender) co_await _ackSender->Stop();  // no frame may follow the DISCONNECT
  StompDisconnectFrame frame;
  frame.SetReceipt(_disconnectReceiptId);
  // Receipts of earlier SEND frames may still arrive, so unlike at the start a RECEIPT with
  // another id doesn't end the wait.
  auto endsHandshake = [&](const Frame& reply) {
    return reply.Command == StompCommand::Error ||
           (reply.Command == StompCommand::Receipt && StompReceiptFrame(reply).ReceiptId() == _disconnectReceiptId);
  };
  Expect("Stop", StompCommand::Receipt, co_await SendAndWaitFor(frame, endsHandshake, token));
}

Task<> StompToBinaryProtocol::AfterStop(bool graceful) {
  // After an ERROR, StopHandshake returns before stopping the sender, so it is done here. After a
  // normal handshake this is the second call, which Stop must tolerate.
  if (_ackSender) co_await _ackSender->Stop();
  co_await AbstractProtocolOverChannel::AfterStop(graceful);
}

// The limit is linked to the caller's token, so whichever fires first ends the wait. Awaiting here
// keeps limit alive until the reply has come.
Task<StompFrameBase> StompToBinaryProtocol::SendAndWaitForWithTimeout(Frame frame, StompCommand expected,
                                                                      CancellationToken token) {
  auto limit = CancellationSource::Linked({token});
  CancelAfterMs(limit, _settings.HandshakeFrameTimeoutMs);
  auto isReply = [=](const Frame& reply) { return reply.Command == expected || reply.Command == StompCommand::Error; };
  co_return co_await SendAndWaitFor(std::move(frame), isReply, limit.Token());
}

void StompToBinaryProtocol::Expect(std::string_view handshake, StompCommand expected, const Frame& reply) const {
  if (reply.Command == expected) return;
  throw Failure(Format("{} handshake failed. Expected {} frame, got {} frame", handshake, expected, reply.Command));
}

// Builds the exception but leaves the throw to the caller. Inside a catch block the current
// exception goes along as inner, so the cause is kept.
ProtocolException StompToBinaryProtocol::Failure(const std::string& text, std::exception_ptr inner) const {
  return ProtocolException("ConnectionId " + ConnectionId() + ": " + text, std::move(inner));
}

// Frames

Bytes StompToBinaryProtocol::Encode(const Frame& frame) { return StompFrameConverter::GetFrameBytes(frame); }

StompFrameBase StompToBinaryProtocol::Decode(Bytes bytes) {
  _log.Debug("Decoding message, size: {}", bytes.size());
  auto frame = StompFrameConverter::GetFrame(bytes);
  _log.Debug("Frame '{}' received", frame.Command);
  return frame;
}

// Frames other than MESSAGE pass straight through, or the receipt that ends the handshake would be
// stuck behind messages. An early message is queued and counts as dispatched at once.
Task<> StompToBinaryProtocol::Dispatch(Frame frame) {
  if (frame.Command != StompCommand::Message) return AbstractProtocol::Dispatch(std::move(frame));
  if (_earlyMessagesDispatched) return DispatchAfterEarlyMessages(std::move(frame));
  _earlyMessages.push_back(std::move(frame));
  return {};
}

Task<> StompToBinaryProtocol::DispatchEarlyMessages() {
  // The exchange gives the loop a list of its own, which a push to the member can't invalidate.
  // Awaiting inside the loop keeps the order of arrival.
  for (auto& frame : std::exchange(_earlyMessages, {})) {
    co_await WithAvoidUnobserved(AbstractProtocol::Dispatch(std::move(frame)), Context());
  }
}

// Several messages may wait for the same task, hence a SharedTask. Once it is done, the first
// await no longer holds anything up.
Task<> StompToBinaryProtocol::DispatchAfterEarlyMessages(Frame frame) {
  co_await *_earlyMessagesDispatched;
  co_await AbstractProtocol::Dispatch(std::move(frame));
}

// Tells whether the frame is to be passed on, and acknowledges it on the way. The key is the "ack"
// header, not the message id. With a sender, ids a, a, c give true, false, true, and all three are
// handed to it.
bool StompToBinaryProtocol::Validate(const Frame& frame) {
  if (!_ackSender || frame.Command != StompCommand::Message) return true;
  auto ack = frame.Headers.Get("ack");
  if (!ack) {
    _log.Warn(
        "Acknowledge per message is enabled, but message frame does not contain 'ack' header. Skipping acknowledge.");
    return true;
  }
  // This must come before the history is touched: a message recorded but dropped here would be
  // refused as a repeat when the server sends it again.
  if (StopCalled()) {
    _log.Warn("Protocol stop called. Cancelling processing of message with ack = {}.", *ack);
    return false;
  }
  bool isNew = !_messageHistory->Contains(*ack);
  if (isNew) {
    // Recorded before the handler has a result, so a message whose handler fails is also known and
    // acknowledged.
    _messageHistory->Add(*ack);
  } else {
    _log.Warn("Message with ack = {} was already acknowledged before or it was timed out/cancelled before.", *ack);
  }
  // A repeat is acknowledged as well, or the server would go on holding it as unacknowledged.
  _ackSender->AcknowledgeMessage(*ack);
  return isNew;
}

Task<> StompToBinaryProtocol::OnReceived(Frame frame) {
  if (frame.Command == StompCommand::Message || frame.Command == StompCommand::Send) {
    co_await AbstractProtocol::OnReceived(std::move(frame));
  } else if (frame.Command == StompCommand::Receipt) {
    // ReceiptId gives empty text where the header is missing; no delivery is told then.
    if (auto id = StompReceiptFrame(frame).ReceiptId(); !id.empty()) Delivered(id);
  } else if (frame.Command == StompCommand::Error) {
    _plainLog.Error("{}", frame.Body);
    // Set before the event is raised, so a stop begun by one of its handlers already skips the
    // DISCONNECT.
    _hasProtocolErrorOccurred = true;
    ErrorOccurred(frame.Body);
  }
}

MessageToStompSubProtocol::MessageToStompSubProtocol(Ref<IProtocol<StompFrameBase>> protocol, LogContext logContext,
                                                     StompProtocolSettings settings)
    : AbstractSubProtocol(std::move(protocol), std::move(logContext), StompProtocolSettings::StopHandshakeTimeoutMs),
      _settings(std::move(settings)) {}

// The frame's own headers go in first, so a message header of the same name, such as
// "destination", is refused by Add. The receipt id is the message's acknowledge id, and it comes
// back through OnReceived as Delivered.
StompFrameBase MessageToStompSubProtocol::Encode(const Message& message) {
  StompSendFrame frame;
  frame.SetDestination(_settings.Destination);
  frame.Body = message.Payload;
  // The length counts bytes, not characters: "ü" in UTF-8 gives 2.
  frame.SetContentLength(message.Payload.size());
  for (auto& [name, value] : message.Headers) frame.Headers.Add(name, value);
  if (_settings.ServerAckEnabled()) frame.SetReceipt(message.AcknowledgeId());
  return frame;
}

StompProtocolFactory::StompProtocolFactory(CorvaneClientSettings clientSettings,
                                           Ref<StompMessageHistory> messageHistory, LogContext logContext)
    : _clientSettings(std::move(clientSettings)),
      _messageHistory(std::move(messageHistory)),
      _log("StompProtocolFactory", std::move(logContext)) {}

Ref<IProtocol<Message>> StompProtocolFactory::Create(ProtocolChannel channel, const ConnectionRequest& request) {
  float tolerance = _clientSettings.HeartbeatTolerance;
  // Written as a negation so that NaN, which fails both comparisons, also gets the default. The
  // bounds 0 and 1 themselves are refused.
  if (!(tolerance > 0 && tolerance < 1)) {
    _log.Warn("Invalid heartbeat tolerance value {}. Value should be in (0, 1) range. Defaulting value to {}",
              tolerance, StompProtocolSettings::DefaultHeartbeatTolerance);
    tolerance = StompProtocolSettings::DefaultHeartbeatTolerance;
  }
  StompProtocolSettings settings{
      .Host = request.Endpoint.Host(),
      .Destination = request.Endpoint.Destination(),
      .ClientAckMode = GetAcknowledgeMode(_clientSettings.DeliveryStrategyType),
      .OfferedHeartbeat = {_clientSettings.SendHeartbeatIntervalMs, _clientSettings.ReceiveHeartbeatIntervalMs},
      .HeartbeatCheckIntervalMs = _clientSettings.HeartbeatCheckMs,
      .HeartbeatTolerance = tolerance,
      .HandshakeFrameTimeoutMs = request.HandshakeFrameTimeoutMs};
  auto frames = std::make_shared<StompToBinaryProtocol>(std::move(channel), _log.Context(), settings, _messageHistory);
  return std::make_shared<MessageToStompSubProtocol>(frames, _log.Context(), settings);
}

// Multiple becomes "client", where one ACK also covers the messages before it; Individual becomes
// "client-individual", where it covers a single one. A value outside the enumeration leaves the
// switch and throws.
StompAcknowledgeMode StompProtocolFactory::GetAcknowledgeMode(DeliveryStrategyType clientAcknowledgeStrategyType) {
  switch (clientAcknowledgeStrategyType) {
    case DeliveryStrategyType::Auto: return StompAcknowledgeMode::Auto;
    case DeliveryStrategyType::Individual: return StompAcknowledgeMode::ClientIndividual;
    case DeliveryStrategyType::Multiple: return StompAcknowledgeMode::Client;
  }
  throw ArgumentOutOfRange("clientAcknowledgeStrategyType", ToText(clientAcknowledgeStrategyType),
                           "Delivery strategy type not supported");
}

}  // namespace Corvane::Protocols
