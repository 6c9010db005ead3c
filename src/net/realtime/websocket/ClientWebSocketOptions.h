/*
 * Holds the settings that travel from the caller through the client to the connector, and the
 * extensions that come back from the server. The setters work until SetToReadOnly is called, which
 * the client does as it starts to connect. The getters return references into the object, so they
 * hold only as long as it does.
 */
#pragma once
#include "net/realtime/http/CookieContainer.h"
#include "net/realtime/sockets/Stream.h"

namespace Corvane::WebSockets {

// The tokens of per-message deflate (RFC 7692).
inline constexpr const char* kPerMessageDeflate = "permessage-deflate";
// The two tokens differ in whose compressor forgets its history after each message: this one
// concerns what the client sends, the next what the server sends.
inline constexpr const char* kClientNoContextTakeover = "client_no_context_takeover";
inline constexpr const char* kServerNoContextTakeover = "server_no_context_takeover";

/// Both fail with ArgumentError.
void ValidateSubProtocol(const std::string& subProtocol);
void ValidateKeepAliveInterval(int intervalMs, const std::string& argument);

using HeaderCollection = OrderedTexts;

/// What a client asks for when it connects. Once it has begun to, every change fails, but for the negotiated
/// extensions.
class CustomClientWebSocketOptions {
 public:
  void SetClientCertificates(std::vector<Sockets::ClientCertificate> certificates);
  // The container is shared and not copied, and the read-only flag guards the reference alone, not
  // the cookies in it.
  void SetCookies(Ref<Http::CookieContainer> cookies);
  /// 0 or kInfinite: no pings.
  void SetKeepAliveInterval(int intervalMs);
  void SetProxy(std::optional<WebProxy> proxy);
  void AddSubProtocol(const std::string& subProtocol);
  void AddExtension(std::string extension);
  // Has no read-only check, because the client calls it after the freeze, when the server's answer
  // is in.
  void AddNegotiatedExtension(std::string extension) { _negotiatedExtensions.push_back(std::move(extension)); }
  void SetRequestHeader(std::string name, std::string value);
  // There is no way back, so an options object serves one connect.
  void SetToReadOnly() { _isReadOnly = true; }

  const std::vector<Sockets::ClientCertificate>& ClientCertificates() const { return _clientCertificates; }
  const Ref<Http::CookieContainer>& Cookies() const { return _cookies; }
  int KeepAliveIntervalMs() const { return _keepAliveIntervalMs; }
  const std::optional<WebProxy>& Proxy() const { return _proxy; }
  const std::vector<std::string>& RequestedSubProtocols() const { return _requestedSubProtocols; }
  const std::vector<std::string>& RequestedExtensions() const { return _requestedExtensions; }
  const std::vector<std::string>& NegotiatedExtensions() const { return _negotiatedExtensions; }
  const HeaderCollection& RequestHeaders() const { return _requestHeaders; }

 private:
  void ThrowIfReadOnly() const;

  bool _isReadOnly = false;
  std::vector<Sockets::ClientCertificate> _clientCertificates;
  Ref<Http::CookieContainer> _cookies;
  // In milliseconds: a ping interval of 30 seconds unless the caller sets another.
  int _keepAliveIntervalMs = 30'000;
  std::optional<WebProxy> _proxy;
  std::vector<std::string> _requestedSubProtocols, _requestedExtensions, _negotiatedExtensions;
  HeaderCollection _requestHeaders;
};

}  // namespace Corvane::WebSockets
