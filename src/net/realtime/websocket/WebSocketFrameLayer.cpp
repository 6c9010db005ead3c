/*
 * Speaks WebSocket frames over a byte stream. Sends encode a whole frame and write it under a
 * lock; a receive reads headers, deals with control frames on the way and hands out data piece by
 * piece, so pings and the peer's close are noticed only while a receive runs. Broken rules travel
 * as a Violation up to ExtReceiveAsync, which sends the close frame and aborts. _isCloseSent and
 * _closeStatus record the two halves of the close handshake, and _state decides which calls are
 * allowed and whether a failure counts as a cancellation.
 */
#include "net/realtime/websocket/WebSocketFrameLayer.h"

#include "net/realtime/shared/Texts.h"
#include "net/realtime/websocket/ClientWebSocketOptions.h"

namespace Corvane::WebSockets {
namespace {

using ConnectionState = WebSocketConnectionState;

/// How long a peer that is being left may take to read our close frame, or to end the stream.
constexpr int kClosePatienceMs = 1000;

/// The peer has broken the rules.
struct Violation : WebSocketFailure {
  // The code goes into the close frame that ExtReceiveAsync sends; the caller sees this failure as
  // the inner exception of ConnectionClosedPrematurely, or of a cancellation after an abort.
  explicit Violation(WebSocketCloseCode code = WebSocketCloseCode::ProtocolError)
      : WebSocketFailure(WebSocketFailureKind::Faulted, std::make_exception_ptr(Error(ToText(code)))), Code(code) {}
  WebSocketCloseCode Code;
};

void CheckCloseArguments(WebSocketCloseCode closeStatus, const std::string& description) {
  constexpr size_t kLongestDescription = kLongestControlPayload - 2;
  int code = int(closeStatus);
  // With Empty no code is written, so the first two bytes of a description would be read as the
  // code.
  if (closeStatus == WebSocketCloseCode::Empty && !description.empty()) {
    throw ArgumentError(Format("The close status description '{}' is invalid. When using close status code '{}' the "
                               "description must be null.",
                               description, closeStatus),
                        "statusDescription");
  }
  // 1005 passes, since it is Empty and SendClose puts no code on the wire for it.
  if (code < 1000 || code == 1006 || code == 1015) {
    throw ArgumentError(Format("The close status code '{}' is reserved for system use only and cannot be specified "
                               "when calling this method.",
                               code),
                        "closeStatus");
  }
  if (description.size() > kLongestDescription) {
    throw ArgumentError(Format("The close status description '{}' is too long. The UTF8-representation of the status "
                               "description must not be longer than {} bytes.",
                               description, kLongestDescription),
                        "statusDescription");
  }
}

// Narrower than what CheckCloseArguments lets out: 1005 and 1012 are refused here, 3000 to 4999
// pass.
bool MayBeReceived(std::uint64_t closeCode) {
  return (closeCode >= 1000 && closeCode <= 1003) || (closeCode >= 1007 && closeCode <= 1011) ||
         (closeCode >= 3000 && closeCode <= 4999);
}

}  // namespace

Ref<WebSocketFrameLayer> WebSocketFrameLayer::CreateFromStream(Ref<Sockets::IStream> stream, Setup setup) {
  if (!stream) throw ArgumentNull("stream");
  if (setup.SubProtocol) ValidateSubProtocol(*setup.SubProtocol);
  ValidateKeepAliveInterval(setup.KeepAliveIntervalMs, "keepAliveInterval");
  auto layer = std::make_shared<WebSocketFrameLayer>(std::move(stream), std::move(setup));
  if (layer->_setup.KeepAliveIntervalMs > 0) layer->KeepAlive().Forget();
  return layer;
}

bool WebSocketFrameLayer::IsDeflateOn(const std::vector<std::string>& extensions) {
  return std::ranges::any_of(extensions, [](auto& token) { return token.contains(kPerMessageDeflate); });
}

// _isDeflateOn reads _setup, not the moved-from parameter, so _setup must be declared before it in
// the class.
WebSocketFrameLayer::WebSocketFrameLayer(Ref<Sockets::IStream> stream, Setup setup)
    : _stream(std::move(stream)), _setup(std::move(setup)), _isDeflateOn(IsDeflateOn(_setup.Extensions)) {}

WebSocketCompressionMode WebSocketFrameLayer::CompressionMode() const {
  return _isDeflateOn ? WebSocketCompressionMode::PerMessageDeflate : WebSocketCompressionMode::None;
}

void WebSocketFrameLayer::RequireState(std::initializer_list<ConnectionState> allowed) const {
  if (std::ranges::count(allowed, _state)) return;
  std::vector<std::string> names;
  for (auto state : allowed) names.push_back(ToText(state));
  throw WebSocketFailure(
      WebSocketFailureKind::InvalidState,
      Format("The WebSocket is in an invalid state ('{}') for this operation. Valid states are: '{}'", _state,
             Join(names, ", ")));
}

void WebSocketFrameLayer::Abort() {
  // Set before the stream is disposed: the reads and writes that fail because of it look for
  // Aborted to report a cancellation. Dispose keeps this state.
  if (_state != ConnectionState::Closed) _state = ConnectionState::Aborted;
  Dispose();
}

void WebSocketFrameLayer::Dispose() {
  if (_state != ConnectionState::Aborted) _state = ConnectionState::Closed;
  // Ends the wait in KeepAlive, whose loop has no exit test of its own.
  _disposed.Cancel();
  _stream->Dispose();
}

// Sending

Task<> WebSocketFrameLayer::SendAsync(std::string_view bytes, WebSocketMessageKind messageType, bool endOfMessage,
                                      bool isCompressed, CancellationToken token) {
  // Not a coroutine, so wrong arguments and states throw at the call itself and not through the
  // task.
  if (messageType == WebSocketMessageKind::Close) {
    throw ArgumentError(
        "The message type 'Close' is not allowed for the 'SendAsync' operation. Valid message types are: 'Binary, "
        "Text'. To close the WebSocket, use the 'CloseOutputAsync' operation instead. ",
        "messageType");
  }
  RequireState({ConnectionState::Open, ConnectionState::CloseReceived});
  auto opcode = messageType == WebSocketMessageKind::Text ? Opcode::Text : Opcode::Binary;
  // The flag holds whether a message is still open after this frame. Three sends with endOfMessage
  // false, false, true go out as Text, Continuation, Continuation, and the next send starts a new
  // message.
  if (std::exchange(_isSendingMessage, !endOfMessage)) opcode = Opcode::Continuation;
  // Only the first frame of a message may say that it is compressed.
  return SendFrame({opcode, endOfMessage, isCompressed && opcode != Opcode::Continuation}, bytes, std::move(token));
}

Task<> WebSocketFrameLayer::SendFrame(FrameHeader header, std::string_view payload, CancellationToken token) {
  token.ThrowIfCancelled();
  header.IsMasked = !_setup.IsServer;
  // Copies the payload before the first suspension, which is why the caller's bytes need not
  // outlive the call.
  auto frame = EncodeFrame(header, payload);
  // A frame cut off halfway would make the peer take later bytes for its rest, so a cancelled send
  // gives up the whole connection.
  auto cancelled = token.Register([this] { Abort(); });
  // Counted before the lock is taken, so that KeepAlive also sees sends that still wait for their
  // turn.
  ++_sendsUnderWay;
  auto turn = co_await _sendLock.Enter();
  try {
    co_await _stream->Write(std::move(frame));
    --_sendsUnderWay;
  } catch (...) {
    --_sendsUnderWay;
    if (_state == ConnectionState::Aborted) throw CanceledException("Aborted", std::current_exception());
    throw WebSocketFailure(WebSocketFailureKind::ConnectionClosedPrematurely, std::current_exception());
  }
}

Task<> WebSocketFrameLayer::KeepAlive() {
  while (true) {
    co_await DelayMs(_setup.KeepAliveIntervalMs, _disposed.Token());
    // Traffic under way makes a ping needless, and after the close frame none may follow. A failed
    // ping is dropped here.
    if (!_sendsUnderWay && !_isCloseSent) FailureOf(SendFrame({Opcode::Ping}, "")).Forget();
  }
}

// Closing

Task<> WebSocketFrameLayer::SendClose(WebSocketCloseCode code, std::string description, CancellationToken token) {
  std::string payload;
  if (code != WebSocketCloseCode::Empty)
    AppendBigEndian(payload, unsigned(code), 2);  // "no status" is told by an empty payload
  // Before the frame is out: no other may be sent after it.
  _isCloseSent = true;
  // Relies on the order of the enum: Closed and Aborted lie above CloseReceived and stay as they
  // are.
  if (_state <= ConnectionState::CloseReceived) _state = ConnectionState::CloseSent;
  // Read before the send suspends. If the peer's close arrives meanwhile, HandleControlFrame finds
  // _isCloseSent set and does the waiting itself; asking afterwards would put two readers on the
  // stream.
  bool isAnswer = _closeStatus.has_value();
  co_await SendFrame({Opcode::Close}, payload + description, std::move(token));
  if (isAnswer) co_await WaitForServerToClose();
}

Task<> WebSocketFrameLayer::CloseOutputAsync(WebSocketCloseCode closeStatus, std::string description,
                                             CancellationToken token) {
  CheckCloseArguments(closeStatus, description);
  // Refuses a second close: once ours is sent the state is no longer Open. The next check alone
  // would miss the case where the peer's answer has moved the state on to CloseReceived.
  if (_isCloseSent) RequireState({ConnectionState::Open});
  RequireState({ConnectionState::Open, ConnectionState::CloseReceived});
  return SendClose(closeStatus, std::move(description), std::move(token));
}

Task<> WebSocketFrameLayer::CloseAsync(WebSocketCloseCode closeStatus, std::string description,
                                       CancellationToken token) {
  CheckCloseArguments(closeStatus, description);
  // CloseSent is allowed, so that CloseAsync after CloseOutputAsync just waits for the peer's
  // close.
  RequireState({ConnectionState::Open, ConnectionState::CloseReceived, ConnectionState::CloseSent});
  if (!_isCloseSent) co_await SendClose(closeStatus, std::move(description), token);
  auto cancelled = token.Register([this] { Abort(); });
  std::array<char, FrameHeader::kLongest + kLongestControlPayload> dropped;
  while (!_closeStatus) {
    // There may be one receive at a time. If the caller has one running, wait for it to end, as it
    // may take the close frame itself; otherwise read and drop until that frame comes.
    if (_isNotReceiving.Active()) {
      co_await ExtReceiveAsync(dropped, token);
    } else {
      co_await _isNotReceiving.Activation(token);
    }
  }
  Dispose();
}

Task<> WebSocketFrameLayer::WaitForServerToClose() {
  // The server is the side that ends the stream first, so it has nobody to wait for.
  if (_setup.IsServer) co_return;
  CancellationSource patience;
  CancelAfterMs(patience, kClosePatienceMs);
  auto passed = patience.Token().Register([this] { Abort(); });
  char ignored;
  // The end of the stream, a stray byte and the abort after kClosePatienceMs all end this read,
  // and its outcome is dropped.
  co_await FailureOf(ReadAll({&ignored, 1}));
}

// Receiving

Task<ExtWebSocketReceiveResult> WebSocketFrameLayer::ExtReceiveAsync(std::span<char> buffer, CancellationToken token) {
  RequireState({ConnectionState::Open, ConnectionState::CloseSent});
  if (!_isNotReceiving.Active()) {
    // The misuse costs the connection, so the receive already running fails as well.
    Abort();
    throw InvalidOperation(
        "There is already one outstanding 'ExtReceiveAsync' call for this WebSocket instance. ReceiveAsync and "
        "SendAsync can be called simultaneously, but at most one outstanding operation for each of them is allowed at "
        "the same time.");
  }
  _isNotReceiving.Deactivate();
  auto cancelled = token.Register([this] { Abort(); });
  std::exception_ptr failure;
  try {
    auto result = co_await Receive(buffer);
    _isNotReceiving.Activate();
    co_return result;
  } catch (...) {
    // Handled after the block, because C++ allows no co_await inside a catch handler.
    failure = std::current_exception();
  }
  // Noted before the steps below, which abort the connection themselves and would make each
  // failure look like a cancellation.
  bool wasAborted = _state == ConnectionState::Aborted;
  if (auto* violation = As<Violation>(failure); violation && !_isCloseSent) {
    CancellationSource patience;
    CancelAfterMs(patience, kClosePatienceMs);
    // The peer gets a second to take the frame. A failure here is ignored, so that the caller
    // hears of the original one.
    co_await FailureOf(SendClose(violation->Code, "", patience.Token()));
  }
  _isNotReceiving.Activate();
  Abort();
  if (wasAborted) throw CanceledException("Aborted", failure);
  throw WebSocketFailure(WebSocketFailureKind::ConnectionClosedPrematurely, failure);
}

Task<ExtWebSocketReceiveResult> WebSocketFrameLayer::Receive(std::span<char> buffer) {
  // Bytes left of the last frame are served before a new header is read. A frame of 10 bytes fills
  // a buffer of 4 with 4, 4 and then 2. An empty data frame also ends the loop and gives a count
  // of 0.
  for (bool hasFrame = _unread > 0; !hasFrame;) {
    auto header = co_await ReadHeader();
    hasFrame = !header.IsControl();
    if (hasFrame) {
      BeginDataFrame(header);
      continue;
    }
    co_await HandleControlFrame(header);
    if (header.Opcode == Opcode::Close) {
      co_return ExtWebSocketReceiveResult{0, WebSocketMessageKind::Close, true, false, _closeStatus, _closeDescription};
    }
  }

  // One call stays within one frame, and waits until the buffer or the frame's rest is filled.
  buffer = buffer.first(std::min<std::uint64_t>(buffer.size(), _unread));
  bool isText = _frame.Opcode == Opcode::Text;
  // Piece by piece, so that a broken text fails as soon as it is broken.
  for (auto rest = buffer; !rest.empty();) {
    auto piece = rest.first(co_await _stream->Read(rest));
    if (piece.empty()) throw WebSocketFailure(WebSocketFailureKind::ConnectionClosedPrematurely);
    // The mask repeats every four bytes, so it needs the position within the frame: with 10 bytes
    // in all and 6 unread, the piece starts at 4.
    _frame.ApplyMask(piece, _frame.Length - _unread);
    _unread -= piece.size();
    rest = rest.subspan(piece.size());
    // Compressed bytes are not yet text, so they are left unchecked.
    if (isText && !_frame.IsCompressed && !_text.Accepts({piece.data(), piece.size()}, false)) {
      throw Violation(WebSocketCloseCode::InvalidPayloadData);
    }
  }
  bool isEnd = _frame.IsFinal && !_unread;
  // Catches a text that ends inside a character, such as a lone last byte 0xC3. A character may be
  // split between frames, so isEnd is true only at the end of the message.
  if (!_text.Accepts({}, isEnd)) throw Violation(WebSocketCloseCode::InvalidPayloadData);
  co_return ExtWebSocketReceiveResult{buffer.size(), isText ? WebSocketMessageKind::Text : WebSocketMessageKind::Binary,
                                      isEnd, _frame.IsCompressed};
}

Task<> WebSocketFrameLayer::ReadAll(std::span<char> buffer) {
  while (!buffer.empty()) {
    size_t count = co_await _stream->Read(buffer);
    // A count of zero means that the stream has ended.
    if (!count) throw WebSocketFailure(WebSocketFailureKind::ConnectionClosedPrematurely);
    buffer = buffer.subspan(count);
  }
}

Task<FrameHeader> WebSocketFrameLayer::ReadHeader() {
  char bytes[FrameHeader::kLongest];
  co_await ReadAll({bytes, FrameHeader::kShortest});
  // The first bytes tell how long the header is, 2 to 14 bytes in the protocol, so no payload byte
  // is read too early.
  size_t size = FrameHeader::SizeOf({bytes, FrameHeader::kShortest});
  co_await ReadAll(std::span(bytes, size).subspan(FrameHeader::kShortest));
  auto header = FrameHeader::Parse({bytes, size});
  // Clients must mask and servers must not, so the mask has to be there exactly when we are the
  // server.
  if (!header.IsWellFormed || header.IsMasked != _setup.IsServer) throw Violation();
  co_return header;
}

void WebSocketFrameLayer::BeginDataFrame(const FrameHeader& header) {
  bool continues = header.Opcode == Opcode::Continuation;
  // _frame is still the previous data frame. After a final one a continuation is wrong, after an
  // unfinished one a new message is; this needs _frame to count as final at the start.
  if (continues == _frame.IsFinal || (header.IsCompressed && (continues || !_isDeflateOn))) throw Violation();
  // Adds the announced lengths, so 20 MiB followed by a continuation of 13 MiB is refused before
  // that payload is read.
  _messageLength = (continues ? _messageLength : 0) + header.Length;
  if (_messageLength > kLargestMessage) throw Violation(WebSocketCloseCode::MessageTooBig);
  auto former = std::exchange(_frame, header);
  // A continuation has its own length, mask and final flag, but takes the message's type and
  // compression from the frame before it.
  if (continues) {
    _frame.Opcode = former.Opcode;
    _frame.IsCompressed = former.IsCompressed;
  }
  _unread = header.Length;
}

Task<> WebSocketFrameLayer::HandleControlFrame(FrameHeader header) {
  // Control frames may come between the frames of a message, so the payload has its own storage
  // and _frame and _unread stay untouched.
  std::string payload(header.Length, '\0');
  co_await ReadAll(payload);
  header.ApplyMask(payload, 0);
  if (header.Opcode == Opcode::Ping && !_isCloseSent) co_await SendFrame({Opcode::Pong}, payload);
  if (header.Opcode != Opcode::Close) co_return;
  TakeCloseFrame(payload);
  // Both closes are now exchanged. If ours is still to come, SendClose does this waiting after it.
  if (_isCloseSent) co_await WaitForServerToClose();
}

void WebSocketFrameLayer::TakeCloseFrame(std::string_view payload) {
  // The bytes 03 E9 give 1001. An empty payload counts as a normal closure.
  auto code = payload.empty() ? unsigned(WebSocketCloseCode::NormalClosure) : ReadBigEndian(payload.substr(0, 2));
  auto description = payload.substr(std::min<size_t>(2, payload.size()));
  if (!MayBeReceived(code) || !Utf8Check::IsValid(description)) throw Violation();  // one byte is no valid code either
  // Stored once the checks have passed, so that after a broken close frame SendClose does not take
  // its own for an answer.
  _closeStatus = WebSocketCloseCode(code);
  _closeDescription = description;
  // Moves Open or CloseSent forward, while Closed and Aborted are kept.
  _state = std::max(_state, ConnectionState::CloseReceived);
}

}  // namespace Corvane::WebSockets
