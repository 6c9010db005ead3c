/*
 * Checks and stores what a client asks for before it connects. The setters first refuse a change
 * once the options are read-only, then validate, and only then store, so a refused call leaves the
 * earlier value in place. The two free validators hold the rules for subprotocol names and
 * keep-alive intervals and change nothing themselves.
 */
#include "net/realtime/websocket/ClientWebSocketOptions.h"

#include "base/Utf8.h"
#include "net/realtime/shared/Tasks.h"

namespace Corvane::WebSockets {

void ValidateSubProtocol(const std::string& subProtocol) {
  // These are printable, so the range test below would let most of them through; the space is
  // listed so that the message shows it as a character.
  constexpr std::string_view kSeparators = "()<>@,;:\\\"/[]?={} ";
  if (IsBlank(subProtocol)) {
    throw ArgumentError(R"(Empty string is not a valid subprotocol value. Please use "null" to specify no value.)",
                        "subProtocol");
  }
  // Unsigned, so that a byte from 0x80 up fails the upper bound and is shown as a positive number.
  // "a b" is refused with ' ', and a tab with [9].
  for (unsigned char c : subProtocol) {
    bool isSeparator = kSeparators.contains(char(c));
    if (!isSeparator && c >= 0x21 && c <= 0x7E) continue;
    throw ArgumentError(Format("The WebSocket protocol '{}' is invalid because it contains the invalid character '{}'.",
                               subProtocol, isSeparator ? std::string(1, char(c)) : Format("[{}]", int(c))),
                        "subProtocol");
  }
}

void ValidateKeepAliveInterval(int intervalMs, const std::string& argument) {
  if (intervalMs >= kInfinite) return;
  throw ArgumentOutOfRange(argument, std::to_string(intervalMs),
                           Format("The argument must be a value greater than {}.", kInfinite));
}

void CustomClientWebSocketOptions::ThrowIfReadOnly() const {
  if (_isReadOnly) throw InvalidOperation("The WebSocket has already been started.");
}

void CustomClientWebSocketOptions::SetClientCertificates(std::vector<Sockets::ClientCertificate> certificates) {
  ThrowIfReadOnly();
  _clientCertificates = std::move(certificates);
}

void CustomClientWebSocketOptions::SetCookies(Ref<Http::CookieContainer> cookies) {
  ThrowIfReadOnly();
  _cookies = std::move(cookies);
}

void CustomClientWebSocketOptions::SetKeepAliveInterval(int intervalMs) {
  ThrowIfReadOnly();
  ValidateKeepAliveInterval(intervalMs, "value");
  _keepAliveIntervalMs = intervalMs;
}

void CustomClientWebSocketOptions::SetProxy(std::optional<WebProxy> proxy) {
  ThrowIfReadOnly();
  _proxy = std::move(proxy);
}

void CustomClientWebSocketOptions::AddSubProtocol(const std::string& subProtocol) {
  ThrowIfReadOnly();
  ValidateSubProtocol(subProtocol);
  // Case is ignored, as it is when the server's choice is matched against this list: after
  // "v12.stomp", "V12.STOMP" is a duplicate.
  if (std::ranges::any_of(_requestedSubProtocols, std::bind_front(EqualsIgnoringCase, subProtocol))) {
    throw ArgumentError(Format("Duplicate protocols are not allowed: '{}'.", subProtocol), "subProtocol");
  }
  _requestedSubProtocols.push_back(subProtocol);
}

void CustomClientWebSocketOptions::AddExtension(std::string extension) {
  ThrowIfReadOnly();
  _requestedExtensions.push_back(std::move(extension));
}

void CustomClientWebSocketOptions::SetRequestHeader(std::string name, std::string value) {
  ThrowIfReadOnly();
  if (name.empty()) throw ArgumentNull("name");
  // Headers are sent as lines of the request, so a line break in either part would begin a further
  // line. One search over both parts covers them.
  if ((name + value).find_first_of("\r\n") != name.npos) throw ArgumentError("A header holds a line break.", "value");
  _requestHeaders.Set(std::move(name), std::move(value));
}

}  // namespace Corvane::WebSockets
