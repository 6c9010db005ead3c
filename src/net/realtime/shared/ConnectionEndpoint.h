#pragma once
#include "net/realtime/shared/Address.h"
#include "net/realtime/shared/Dto.h"

namespace Corvane {

/// An "http" or "https" address; without a scheme its port must be 80 or 443. Fails with ArgumentError.
Uri ConvertToUri(const std::string& address);

/// Where and how to connect. It has either an access token or the session that the token was exchanged for. A change
/// makes a copy.
class DefaultConnectionEndpoint {
 public:
  using OptionalText = std::optional<std::string>;
  DefaultConnectionEndpoint(const std::string& address, OptionalText accessToken, OptionalText sessionId,
                            std::string destination, std::string authPath, Corvane::ExtraParams extraParams = {});

  const Corvane::Uri& Uri() const { return _uri; }
  Corvane::Uri AuthUri() const;
  const std::string& Host() const { return _uri.Host; }
  int Port() const { return _uri.Port; }
  bool Secure() const { return _uri.Scheme == "https"; }
  const std::string& Destination() const { return _destination; }
  const OptionalText& SessionId() const { return _sessionId; }
  const OptionalText& AccessToken() const { return _accessToken; }
  const std::optional<Corvane::ClientInfo>& ClientInfo() const { return _clientInfo; }
  const Corvane::ExtraParams& ExtraParams() const { return _extraParams; }
  bool HasProxy() const { return !_proxy.Host.empty() && _proxy.Port != -1; }
  std::optional<WebProxy> Proxy() const;

  /// With a new session the access token is dropped.
  DefaultConnectionEndpoint WithSession(const OptionalText& sessionId) const;
  DefaultConnectionEndpoint WithAddress(const std::string& address, std::string sessionId) const;
  DefaultConnectionEndpoint WithExtraParams(Corvane::ExtraParams extraParams) const;
  DefaultConnectionEndpoint WithClientInfo(Corvane::ClientInfo clientInfo) const;
  DefaultConnectionEndpoint WithProxy(std::string host, int port) const;

  /// Leaves out the token and the session.
  std::string ToString() const;

 private:
  Corvane::Uri _uri;
  OptionalText _accessToken, _sessionId;
  std::string _destination, _authPath;
  Corvane::ExtraParams _extraParams;
  std::optional<Corvane::ClientInfo> _clientInfo;
  WebProxyConfig _proxy;
};

using ConnectionEndpoint = DefaultConnectionEndpoint;

}  // namespace Corvane
