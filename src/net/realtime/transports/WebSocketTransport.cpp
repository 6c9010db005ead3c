/*
 * Runs a send loop and a receive loop side by side over one WebSocket once the connection is made.
 * Jobs go from the input channel through an encoder to the socket; received pieces are gathered
 * into whole messages for the output channel. One cancellation source ends the sending and the
 * delivery of messages, the other ends the receiving, after a delay where the server may still
 * answer a close. When both loops have ended, the socket is disposed, the channels are closed and
 * the stop is announced, in this order.
 */
#include "net/realtime/transports/WebSocketTransport.h"

namespace Corvane::Transports {

using namespace WebSockets;

WebSocketTransport::WebSocketTransport(Ref<IClientWebSocket> webSocket, LogContext logContext, int connectionTimeoutMs,
                                       int receiveCancellationDelayMs)
    : TransportBase(Logger("WebSocketTransport", std::move(logContext))),
      _webSocket(std::move(webSocket)),
      _connectionTimeoutMs(connectionTimeoutMs),
      _receiveCancellationDelayMs(receiveCancellationDelayMs) {
  _webSocket->Options().SetCookies(std::make_shared<Http::CookieContainer>());
  _webSocket->Options().SetKeepAliveInterval(0);  // the protocol above has its own heartbeat
}

// Connecting

Task<> WebSocketTransport::InternalStart(CancellationToken token) {
  _log.Info("Starting transport. Transfer mode: {}", Mode());
  // The linked token lets a stop that comes during the connect cancel it. The loops start only
  // after success, so a failed start never raises the stop event.
  co_await TimeoutHelpers::ExecuteWithTimeout(std::bind_front(&WebSocketTransport::Connect, Self(this)),
                                              _connectionTimeoutMs, GetLinkedToken(token, _transportCts.Token()));
  _running.emplace(Run());
}

Task<> WebSocketTransport::Connect(CancellationToken token) {
  auto uri = Request().GetUri();
  auto& options = _webSocket->Options();
  for (auto& name : Request().SubProtocols) options.AddSubProtocol(name);
  if (Request().Proxy) options.SetProxy(Request().Proxy);
  if (Request().CompressionSettings.Enabled) {
    options.AddExtension(kPerMessageDeflate);
    options.AddExtension(kClientNoContextTakeover);
  }
  _log.Info("Connecting to {}", uri.Masked());
  // The token is asked before the failure is sorted: once it is cancelled, whatever the socket has
  // failed with counts as a cancellation.
  if (auto failure = co_await FailureOf(_webSocket->ConnectAsync(uri, token))) {
    _webSocket->Dispose();
    if (!token.IsCancelled()) FailToConnect(uri.Masked(), failure);
    throw CanceledException("Connect to web socket cancelled", failure);
  }
  TakeNegotiatedCompression();
  _log.Info("Connected to {}. Compression [incoming: {}, outgoing: {}]", uri.Masked(), _incomingDeflate.ToString(),
            _outgoingDeflate.ToString());
}

// Each direction is settled on its own. If the server answers with "permessage-deflate" alone,
// incoming messages may refer back to earlier ones, and outgoing ones stay uncompressed, because
// the server hasn't agreed that the client forgets its context after each message.
void WebSocketTransport::TakeNegotiatedCompression() {
  if (_webSocket->CompressionMode() != WebSocketCompressionMode::PerMessageDeflate) return;
  auto lacks = [&](std::string_view token) {
    return !std::ranges::count(_webSocket->Options().NegotiatedExtensions(), token);
  };
  _incomingDeflate = {true, lacks(kServerNoContextTakeover)};
  if (lacks(kClientNoContextTakeover)) {
    _log.Info(
        "Deflate compression with context takeover not supported for outgoing data. Server must negotiate \"{}\" "
        "web-socket extensions. Outgoing data compression will be disabled.",
        kClientNoContextTakeover);
  } else {
    _outgoingDeflate = {true, false, Request().CompressionSettings.Policy};
  }
}

// Always throws. The general WebSocketFailure is tested after the two special kinds, as it would
// also match a kind derived from it.
void WebSocketTransport::FailToConnect(const std::string& address, const std::exception_ptr& failure) {
  if (As<WebSocketInvalidRequestException>(failure)) {
    _log.Error(failure, "Connect to {} failed. Web socket connection not available.", address);
    throw TransportInvalidRequestException(TransportType(), "Web socket connection not available", failure);
  }
  if (As<WebSocketConnectTimeoutException>(failure)) {
    _log.Error(failure, "Connect to {} failed. Web socket handshake timed out.", address);
    throw TransportConnectTimeoutException(TransportType(), "Web socket handshake timed out", failure);
  }
  constexpr auto kFailed = "Connect to web socket failed";
  _log.Error(failure, "Connect to {} failed", address);
  if (As<WebSocketFailure>(failure)) throw TransportConnectException(TransportType(), kFailed, failure);
  throw TransportException(TransportType(), kFailed, failure);
}

// Running

Task<> WebSocketTransport::Run() {
  // The send loop gets its own statement because C++ leaves the order of evaluating arguments
  // open. As the first argument, its failure also wins over one of the receive loop.
  auto sending = SendLoop();
  auto failure = co_await EndOfBoth(std::move(sending), ReceiveLoop());
  // Set before anything else, so that a late stop returns at once and a late graceful cancel
  // starts no timer.
  _isStopped = true;
  _webSocket->Dispose();
  failure ? _log.Error(failure, "Transport stopped.") : _log.Info("Transport stopped.");
  CloseChannels();
  Stopped.SafeInvoke(AsTransportFailure(failure));
}

/// What a log line adds for a failure that the WebSocket should not have.
static const char* RemarkOn(const std::exception_ptr& failure) {
  return As<WebSocketFailure>(failure) ? "" : " !!!UWP SPECIFIC BUG!!!";
}

Task<> WebSocketTransport::ReceiveLoop() {
  constexpr size_t kBufferSize = 4096;
  _log.Info("Receive loop started");
  // One accumulator serves the whole loop, since with context takeover a compressed message may
  // refer to the ones before it.
  SelectiveDeflateMessageAccumulator accumulator(kBufferSize, _incomingDeflate.ContextTakeover);
  std::exception_ptr failure;
  try {
    while (auto message = co_await ReceiveMessage(accumulator)) {
      // After the cancel, messages are read and dropped: the loop goes on only to reach the
      // server's close frame.
      if (_transportCts.IsCancelled()) continue;
      _log.Debug("Writing message to channel, Message size: {}", message->size());
      _channel.Output.TryWrite(std::move(*message));
    }
  } catch (const OperationCanceled&) {
    _log.Info("Receive loop cancelled");
  } catch (...) {
    failure = std::current_exception();
    _log.Error(failure, "Receive loop failed{}", RemarkOn(failure));
  }
  // What is wrong inside a compressed message is seen only here, above the frames.
  if (As<MessageTooBigException>(failure)) co_await CloseWebSocket(false, CloseCode::MessageTooBig);
  if (As<InvalidDataException>(failure)) co_await CloseWebSocket(false, CloseCode::InvalidPayloadData);
  _log.Info("Receive loop stopped");
  // Wakes a send loop that is waiting for its next job; without this, the run would not end.
  _transportCts.Cancel();
  if (failure) throw TransportException(TransportType(), "ConnectionId " + _connectionId + ": Receive failed", failure);
}

Task<std::optional<Bytes>> WebSocketTransport::ReceiveMessage(SelectiveDeflateMessageAccumulator& accumulator) {
  ExtWebSocketReceiveResult piece;
  while (!piece.EndOfMessage) {
    _receiveCts.Token().ThrowIfCancelled();
    // An aborted socket ends the loop like a cancellation, so it isn't reported as a failure.
    if (_webSocket->State() == WebSocketConnectionState::Aborted) throw OperationCanceled();
    piece = co_await _webSocket->ExtReceiveAsync(accumulator.RentBuffer(), _receiveCts.Token());
    _log.Debug("Frame received. Type: {}, size: {}, compressed: {}, EndOfMessage: {}.", piece.MessageType, piece.Count,
               piece.IsCompressed, piece.EndOfMessage);
    if (piece.MessageType == WebSocketMessageKind::Close) {
      auto code = piece.CloseStatus.value();
      _log.Info("Websocket closed by the server. Close status {}", code);
      TransportException abnormal(TransportType(), Format("Websocket closed with error: {}.", code));
      // Any code but a normal closure reaches the reader of the output channel as an error. The
      // loop itself still ends without a failure, so the stop is reported as clean.
      _channel.Output.TryClose(code == CloseCode::NormalClosure ? nullptr : std::make_exception_ptr(abnormal));
      // Answers with the server's own code, unless a close frame was already begun from this side.
      if (!_isCloseOutputCalled) co_await CloseWebSocket(true, code);
      co_return std::nullopt;
    }
    Receiving();
    accumulator.Accumulate(piece.Count, piece.IsCompressed);
  }
  auto message = accumulator.GetNextMessage(piece.IsCompressed);
  // A compressed text can be judged only once it is whole and inflated, as here.
  if (piece.IsCompressed && piece.MessageType == WebSocketMessageKind::Text && !Utf8Check::IsValid(message)) {
    throw InvalidDataException("The text is no UTF-8.");
  }
  co_return message;
}

Task<> WebSocketTransport::SendLoop() {
  _log.Info("Send loop started");
  // Taking the failure as a value makes sure that the cancel below runs however the sending ends.
  // It is the graceful cancel, so the receive loop keeps its delay unless it was cancelled
  // already.
  auto failure = co_await FailureOf(SendJobs());
  if (IsCancellation(failure)) _log.Info("Send loop cancelled");
  _log.Info("Send loop stopped");
  TriggerCancel(true);
  if (failure && !IsCancellation(failure)) std::rethrow_exception(failure);
}

Task<> WebSocketTransport::SendJobs() {
  auto kind = Mode() == TransferMode::Binary ? WebSocketMessageKind::Binary : WebSocketMessageKind::Text;
  std::unique_ptr<IMessageEncoder> encoder = std::make_unique<NoOpMessageEncoder>();
  if (_outgoingDeflate.Enabled) encoder.reset(new DeflateMessageEncoder(_outgoingDeflate.CompressionSettingsPolicy));

  // A closed input channel gives no value, which becomes a null job and ends the loop; the
  // graceful close below then follows.
  while (auto job = (co_await _channel.Input.Read(_transportCts.Token())).value_or(nullptr)) {
    _log.Debug("Read message from channel, Payload size: {}", job->Payload.size());
    std::exception_ptr failure;
    try {
      // No data may follow a close frame. The throw is inside the try, so the job is cancelled and
      // not left waiting.
      if (_isCloseOutputCalled) throw OperationCanceled();
      auto compressed = encoder->Encode(job->Payload);
      // Where the encoder returns nothing, the payload goes out as it is and the frame isn't
      // marked as compressed.
      co_await _webSocket->SendAsync(compressed ? *compressed : job->Payload, kind, true, compressed.has_value(),
                                     _transportCts.Token());
      job->TryComplete();
      continue;
    } catch (...) {
      // C++ allows no co_await inside a handler, so the failure is carried out of it for the close
      // further down.
      failure = std::current_exception();
    }
    if (IsCancellation(failure)) {
      _log.Info("Send cancelled");
      job->TryCancel();
      // Jobs still in the channel are failed later, when the channels are closed.
      break;
    }
    bool isUnusable = As<InvalidOperation>(failure);
    _log.Error(failure, "Send failed{}", isUnusable ? "" : RemarkOn(failure));
    failure = std::make_exception_ptr(TransportException(TransportType(), "Send failed", failure));
    job->TryFail(failure);
    if (!isUnusable) co_await CloseWebSocket(false);
    std::rethrow_exception(failure);
  }
  co_await CloseWebSocket(true);
}

// Stopping

Task<> WebSocketTransport::Stop(bool graceful) {
  if (_isStopped) co_return _log.Info("Transport already stopped");
  _log.Info("Transport stopping (graceful={})", graceful);
  co_await CloseWebSocket(graceful);
  // Stops that overlap wait for the same run. Before the connection is made there is none to wait
  // for.
  if (_running) co_await *_running;
}

Task<> WebSocketTransport::CloseWebSocket(bool graceful, CloseCode code) {
  constexpr int kHurriedCloseMs = 1000;
  auto state = _webSocket->State();
  _log.Debug("Closing WebSocket. State: {}", state);
  if (state == WebSocketConnectionState::Closed || state == WebSocketConnectionState::Aborted) {
    _log.Debug("Closed already");
  } else if (std::exchange(_isCloseOutputCalled, true)) {
    _log.Info("WebSocket.CloseOutputAsync already called. Skipping...");
  } else {
    _log.Info("Closing WebSocket. Current state {}", state);
    CancellationSource patience;  // a peer that doesn't read must not hold up the stop
    CancelAfterMs(patience, graceful ? _receiveCancellationDelayMs : kHurriedCloseMs);
    try {
      co_await _webSocket->CloseOutputAsync(code, "", patience.Token());
    } catch (const WebSocketFailure&) {
      _log.Error(std::current_exception(), "Closing webSocket failed");
    } catch (const std::exception&) {
      _log.Info("Socket already closed");
    }
  }
  // Reached even when the close frame is skipped, so a hurried stop can cut short the wait of a
  // graceful one.
  TriggerCancel(graceful);
}

// Sending ends at once either way; receiving goes on for the delay, 5000 ms by default, if the
// stop is graceful.
void WebSocketTransport::TriggerCancel(bool graceful) {
  if (!graceful) {
    _receiveCts.Cancel();
  } else if (!_isStopped) {
    CancelAfterMs(_receiveCts, _receiveCancellationDelayMs);
  }
  _transportCts.Cancel();
}

}  // namespace Corvane::Transports
