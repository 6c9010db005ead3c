/*
 * Speaks the HTTP part of a connection: the CONNECT request to a proxy, and the upgrade request
 * that opens a WebSocket. Both run through an Exchange, which writes one request and reads the
 * answer line by line, so the stream is afterwards placed exactly behind the head for whatever
 * protocol comes next. The status line is checked first, then the headers, up to the blank line. A
 * refusal is told to the observer before it is thrown, and header lines are masked before they are
 * logged.
 */
#include "net/realtime/websocket/HttpCommunicator.h"

#include <openssl/sha.h>

#include "base/Base64.h"
#include "base/Utf8.h"
#include "net/http/ApiServiceBase.h"
#include "net/realtime/http/CorvaneHttpErrors.h"
#include "net/realtime/websocket/Frames.h"

namespace Corvane::WebSockets {
namespace {

constexpr std::string_view kStatusStart = "HTTP/1.1 ";
// 9 characters and 3 digits: the index of the character after the status code, 12.
constexpr size_t kStatusEnd = kStatusStart.size() + 3;
constexpr const char* kProtocolHeader = "Sec-WebSocket-Protocol";
constexpr const char* kExtensionsHeader = "Sec-WebSocket-Extensions";

/// One request and the lines of its answer's head, without a byte of what follows that.
class Exchange {
 public:
  // The stream's calls take no token, so a cancel disposes the stream to end a pending read or
  // write. The callback holds this, so an Exchange must stay where it was made.
  Exchange(Ref<Sockets::IStream> stream, CancellationToken token)
      : _stream(std::move(stream)),
        _token(std::move(token)),
        _cancelled(_token.Register([this] { _stream->Dispose(); })) {}

  Task<> Write(std::string request) {
    try {
      co_await _stream->Write(std::move(request));
    } catch (const Sockets::IOException&) {
      // A cancel shows up as an IOException of the disposed stream, and is turned back into a
      // cancellation here. Without one, the original error goes on.
      _token.ThrowIfCancelled();
      throw;
    }
  }

  /// Empty at the end of the head, or of the stream.
  Task<std::string> ReadLine() {
    constexpr size_t kLongestHead = 64 << 10;
    std::string line;
    try {
      // Only a line feed right after a carriage return ends the line; a lone one becomes part of
      // it. A read of 0 bytes, the end of the stream, ends it too.
      for (char byte; co_await _stream->Read({&byte, 1}) && !(byte == '\n' && line.ends_with('\r'));) {
        // _length runs on over all lines of the head, so many short lines meet the limit of 65,536
        // bytes just as one long line does.
        if (++_length > kLongestHead) throw WebSocketFailure(WebSocketFailureKind::HeaderError);
        line += byte;
      }
    } catch (const Sockets::IOException&) {
      _token.ThrowIfCancelled();
      throw;
    }
    if (line.ends_with('\r')) line.pop_back();
    co_return line;
  }

 private:
  Ref<Sockets::IStream> _stream;
  CancellationToken _token;
  // Declared after the stream and the token, so it is set up once they exist and destroyed before
  // them.
  CancellationRegistration _cancelled;
  size_t _length = 0;
};

/// A line as the log may show it: without the session, and without the value of a header that may hold a secret.
std::string MaskedLine(const std::string& line) {
  // Without a colon the whole line counts as the name. The comparison trims it, so a space before
  // the colon doesn't let a secret through to the log.
  auto name = line.substr(0, line.find(':'));
  for (auto* secret : {"Cookie", "Set-Cookie", "Authorization", "Proxy-Authorization"}) {
    if (EqualsIgnoringCase(Trim(name), secret)) return name + ": ***";
  }
  return MaskSession(line);
}

std::vector<std::string> BuildHandshakeRequest(const Uri& uri, const CustomClientWebSocketOptions& options,
                                               const std::string& secKey) {
  // A Host header set by the caller replaces the one from the Uri, and is left out of the loop
  // below so that it isn't sent twice.
  auto host = options.RequestHeaders().Get("Host").value_or("");
  std::vector<std::string> lines = {"GET " + uri.PathAndQuery() + " HTTP/1.1",
                                    "Host: " + (host.empty() ? uri.Authority() : host),
                                    "Connection: Upgrade",
                                    "Upgrade: websocket",
                                    "Sec-WebSocket-Version: 13",
                                    "Sec-WebSocket-Key: " + secKey};
  // Without extensions, subprotocols or cookies the header is left out entirely, not sent empty.
  auto addIfAny = [&](const std::string& name, const std::string& value) {
    if (!IsBlank(value)) lines.push_back(name + ": " + value);
  };
  addIfAny(kExtensionsHeader, Join(options.RequestedExtensions(), "; "));
  for (auto& [name, value] : options.RequestHeaders()) {
    if (!EqualsIgnoringCase(name, "Host")) lines.push_back(name + ": " + value);
  }
  addIfAny(kProtocolHeader, Join(options.RequestedSubProtocols(), ", "));
  if (options.Cookies()) addIfAny("Cookie", options.Cookies()->GetCookieHeader(uri));
  return lines;
}

// The second line break makes the empty line that ends the head: {"a", "b"} becomes a, b and a
// blank line.
std::string HeadOf(const std::vector<std::string>& lines) { return Join(lines, "\r\n") + "\r\n\r\n"; }

}  // namespace

HttpCommunicator::HttpCommunicator(Ref<IHttpCommunicatorObserver> observer, LogContext logContext)
    : _observer(observer ? std::move(observer) : std::make_shared<NullHttpCommunicatorObserver>()),
      _log("HttpCommunicator", std::move(logContext)) {}

// The Uri is that of the WebSocket server, not of the proxy, and the stream is already connected
// to the proxy.
Task<> HttpCommunicator::EstablishTunnel(Uri uri, Ref<Sockets::IStream> stream, CancellationToken token) {
  Exchange exchange(std::move(stream), std::move(token));
  auto request = HeadOf({"CONNECT " + uri.Authority() + " HTTP/1.1", "Host: " + uri.Authority()});
  _log.Info("Tunnel request -> {}", request);
  co_await exchange.Write(request);
  CheckTunnelStatus(co_await exchange.ReadLine());
  // The proxy's remaining headers have no effect but must be read up to the blank line, or they
  // would be taken for the start of the next protocol's answer.
  for (std::string line; !(line = co_await exchange.ReadLine()).empty();) {
    _log.Info("Tunnel response -> {}", MaskedLine(line));
  }
}

void HttpCommunicator::CheckTunnelStatus(const std::string& line) const {
  if (line.empty()) {
    _observer->TunnelError(HttpTunnelError::EmptyStatusLine, "");
    throw WebSocketFailure(kUnableToConnect);
  }
  _log.Info("Tunnel response -> {}", line);
  // The code must end after its third digit: "HTTP/1.1 200" and "HTTP/1.1 200 OK" pass, while
  // "HTTP/1.1 2000" has a 0 at index 12 and fails.
  if (line.starts_with("HTTP/1.1 200") && IsBlank(line.substr(kStatusEnd, 1))) return;
  _observer->TunnelError(HttpTunnelError::WrongStatusLine, line);
  // Tells a proxy that refuses from one that isn't understood: "HTTP/1.1 407 ..." gives the plain
  // connect failure, "HTTP/1.0 200 OK" the header error.
  if (line.starts_with(kStatusStart) && line.size() >= kStatusEnd) throw WebSocketFailure(kUnableToConnect);
  throw WebSocketFailure(WebSocketFailureKind::HeaderError);
}

// Hashes the key in its Base64 form, without decoding it, so the caller must pass the text exactly
// as it was sent. The 20 bytes of SHA-1 come out as 28 characters.
std::string HttpCommunicator::AcceptOf(const std::string& secKey) {
  auto text = secKey + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  std::string digest(SHA_DIGEST_LENGTH, '\0');
  SHA1(reinterpret_cast<const unsigned char*>(text.data()), text.size(),
       reinterpret_cast<unsigned char*>(digest.data()));
  return EncodeBase64(digest);
}

// Takes its arguments by value, as a coroutine that is suspended may outlive what a caller's
// reference points to.
Task<HandshakeResponse> HttpCommunicator::Handshake(Uri uri, Ref<Sockets::IStream> stream,
                                                    CustomClientWebSocketOptions options, CancellationToken token) {
  Exchange exchange(std::move(stream), std::move(token));
  // A new nonce for each handshake ties the answer to this request: 16 bytes, which give a key of
  // 24 characters.
  std::string nonce(16, '\0');
  FillWithRandom(nonce);
  auto secKey = EncodeBase64(nonce);
  auto lines = BuildHandshakeRequest(uri, options, secKey);
  auto request = HeadOf(lines);
  // Overwrites the lines for the log, so the real request has to be put together before this.
  for (auto& line : lines) line = MaskedLine(line);
  _log.Info("Handshake request -> {}", HeadOf(lines));
  co_await exchange.Write(std::move(request));

  CheckUpgradeStatus(co_await exchange.ReadLine());
  HandshakeResponse response;
  // Each of these must come exactly once and with this value; the loop marks them as found. The
  // accept value is worked out from the key just sent.
  RequiredHeader connection{"Connection", "Upgrade"}, upgrade{"Upgrade", "websocket"},
      accept{"Sec-WebSocket-Accept", AcceptOf(secKey)};
  for (std::string line; !(line = co_await exchange.ReadLine()).empty();) {
    _log.Info("Handshake response -> {}", MaskedLine(line));
    auto colon = line.find(':');
    if (colon == line.npos) {
      Refuse(HttpHandshakeError::MalformedHeader, line, WebSocketFailure(WebSocketFailureKind::HeaderError));
    }
    // Both are views into line, valid only until the next one is read, so TakeHeader copies what
    // it keeps.
    auto name = Trim(std::string_view(line).substr(0, colon)), value = Trim(std::string_view(line).substr(colon + 1));
    for (auto* required : {&connection, &upgrade, &accept}) ValidateAndTrackHeader(*required, name, value);
    // A header with an empty value offers nothing to take, though the check above has already
    // refused it if it is one of the three.
    if (!value.empty()) TakeHeader(response, options.RequestedSubProtocols(), name, value);
  }
  // Reached at the blank line, but also when the stream ends early, so a head that was cut off
  // fails here if one of the three is still missing.
  if (connection.IsFound && upgrade.IsFound && accept.IsFound) co_return response;
  Refuse(HttpHandshakeError::MissingHeader,
         Format(R"("{}" present - {}, "{}" present - {}, "{}" present - {})", upgrade.Name, upgrade.IsFound,
                connection.Name, connection.IsFound, accept.Name, accept.IsFound),
         WebSocketFailure(kUnableToConnect));
}

void HttpCommunicator::CheckUpgradeStatus(const std::string& line) const {
  constexpr int kSwitchingProtocols = 101;
  if (line.empty()) Refuse(HttpHandshakeError::EmptyStatusLine, "", WebSocketFailure(kUnableToConnect));
  _log.Info("Handshake response -> {}", line);
  // For "HTTP/1.1 1x1" this is "1x1", which the next test refuses, as it does a status of fewer
  // than three characters. After that, std::stoi can't fail.
  auto digits = line.starts_with(kStatusStart) ? line.substr(kStatusStart.size(), 3) : "";
  if (digits.size() < 3 || digits.find_first_not_of("0123456789") != digits.npos) {
    Refuse(HttpHandshakeError::WrongStatusLine, line, WebSocketFailure(WebSocketFailureKind::HeaderError));
  }
  int status = std::stoi(digits);
  if (status == kSwitchingProtocols) return;
  _observer->HandshakeError(HttpHandshakeError::WrongStatusLine, line);
  // 403 becomes an invalid request with the name of the status, 503 the general connect failure,
  // so a caller can tell a rejected request from other trouble.
  if (!Http::IsClientError(status)) throw WebSocketFailure(kUnableToConnect);
  throw WebSocketInvalidRequestException(
      Format("Received {} status code in web socket upgrade response.", ::Http::StatusName(status)));
}

void HttpCommunicator::ValidateAndTrackHeader(RequiredHeader& required, std::string_view name,
                                              std::string_view value) const {
  if (!EqualsIgnoringCase(name, required.Name)) return;
  // A repeated header is refused even if both values are right.
  if (std::exchange(required.IsFound, true)) {
    Refuse(HttpHandshakeError::InvalidState, "Header already found", WebSocketFailure(kUnableToConnect));
  }
  if (EqualsIgnoringCase(value, required.Value)) return;
  auto message = Format("The '{}' header value '{}' is invalid.", required.Name, value);
  Refuse(HttpHandshakeError::InvalidHeader, message, WebSocketFailure(message));
}

void HttpCommunicator::TakeHeader(HandshakeResponse& response, const std::vector<std::string>& subProtocols,
                                  std::string_view name, std::string_view value) const {
  if (EqualsIgnoringCase(name, kExtensionsHeader)) {
    // Extensions and their parameters end up in one flat list: "permessage-deflate; x" gives two
    // entries.
    for (auto token : Split(value, ",;")) {
      if (!Trim(token).empty()) response.Extensions.emplace_back(Trim(token));
    }
  } else if (EqualsIgnoringCase(name, kProtocolHeader)) {
    auto found = std::ranges::find_if(subProtocols, std::bind_front(EqualsIgnoringCase, value));
    // Fails for a protocol that wasn't requested, and for a second protocol header even if it
    // names a requested one. "chat" fails when only "v12.stomp" was asked for.
    if (found == subProtocols.end() || response.Subprotocol) {
      auto message = Format(
          "The WebSocket client request requested '{}' protocol(s), but server is only accepting '{}' protocol(s).",
          Join(subProtocols, ", "), value);
      Refuse(HttpHandshakeError::UnsupportedProtocol, message,
             WebSocketFailure(WebSocketFailureKind::UnsupportedProtocol, message));
    }
    // Stores the client's own spelling, so a caller can compare it with what it had requested.
    response.Subprotocol = *found;
  }
}

// Never returns, and the callers depend on that: the code after a call relies on the refused
// condition being ruled out, and Handshake has no result to give after its last one.
void HttpCommunicator::Refuse(HttpHandshakeError error, const std::string& message,
                              const WebSocketFailure& failure) const {
  _observer->HandshakeError(error, message);
  throw WebSocketFailure(failure);
}

}  // namespace Corvane::WebSockets
