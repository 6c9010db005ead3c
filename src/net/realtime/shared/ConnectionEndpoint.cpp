#include "net/realtime/shared/ConnectionEndpoint.h"

#include <algorithm>

#include "net/http/Uri.h"
#include "net/realtime/shared/Logging.h"

namespace Corvane {

static std::string SchemeByPort(const std::string& address) {
  int port = Uri::Parse("test://" + address).Port;
  if (port == -1) throw Error("Port or protocol is required");
  if (port != 80 && port != 443) throw Error(Format("Can't derive protocol from port '{}'", port));
  return port == 80 ? "http" : "https";
}

Uri ConvertToUri(const std::string& address) {
  try {
    auto mark = address.find("://");
    if (mark == address.npos) return Uri::Parse(SchemeByPort(address) + "://" + address);
    if (mark != address.rfind("://")) throw Error("Unexpected '://' found");
    auto scheme = ::Http::ToLowerAscii(address.substr(0, mark));
    if (scheme != "http" && scheme != "https") throw Error("Invalid scheme: " + scheme);
    return Uri::Parse(address);
  } catch (const Error& reason) {
    throw ArgumentError(Format("Invalid address: '{}'. {}", address, reason.what()), "address");
  }
}

DefaultConnectionEndpoint::DefaultConnectionEndpoint(const std::string& address, OptionalText accessToken,
                                                     OptionalText sessionId, std::string destination,
                                                     std::string authPath, Corvane::ExtraParams extraParams)
    : _accessToken(std::move(accessToken)),
      _sessionId(std::move(sessionId)),
      _destination(std::move(destination)),
      _authPath(std::move(authPath)),
      _extraParams(std::move(extraParams)) {
  if (!_accessToken && !_sessionId) {
    throw ArgumentError(R"(Only one of the arguments "accessToken" or "sessionId" must be null, not both)",
                        "sessionId");
  }
  if (_accessToken && _sessionId) {
    throw ArgumentError("Expected only of the parameters specified: accessToken or sessionId", "sessionId");
  }
  _uri = ConvertToUri(address);
}

Uri DefaultConnectionEndpoint::AuthUri() const {
  auto uri = _uri;
  uri.Path += "/" + _authPath;
  auto areSlashes = [](char a, char b) { return a == '/' && b == '/'; };
  uri.Path.erase(std::unique(uri.Path.begin(), uri.Path.end(), areSlashes), uri.Path.end());
  return uri;
}

std::optional<WebProxy> DefaultConnectionEndpoint::Proxy() const {
  return HasProxy() ? std::optional(WebProxy(_proxy.Host, _proxy.Port)) : std::nullopt;
}

ConnectionEndpoint DefaultConnectionEndpoint::WithSession(const OptionalText& sessionId) const {
  auto copy = *this;
  if (!sessionId) return copy;
  copy._sessionId = sessionId;
  copy._accessToken.reset();
  return copy;
}

ConnectionEndpoint DefaultConnectionEndpoint::WithAddress(const std::string& address, std::string sessionId) const {
  auto copy = WithSession(std::move(sessionId));
  copy._uri = ConvertToUri(address);
  return copy;
}

ConnectionEndpoint DefaultConnectionEndpoint::WithExtraParams(Corvane::ExtraParams extraParams) const {
  auto copy = *this;
  copy._extraParams = std::move(extraParams);
  return copy;
}

ConnectionEndpoint DefaultConnectionEndpoint::WithClientInfo(Corvane::ClientInfo clientInfo) const {
  auto copy = *this;
  copy._clientInfo = std::move(clientInfo);
  return copy;
}

ConnectionEndpoint DefaultConnectionEndpoint::WithProxy(std::string host, int port) const {
  auto copy = *this;
  copy._proxy = {std::move(host), port};
  return copy;
}

std::string DefaultConnectionEndpoint::ToString() const {
  return Format("DefaultConnectionEndpoint(uri={}, authUri={}, destination={}, extraParams={}, client={}, proxy={}:{})",
                _uri.Masked(), AuthUri().Masked(), _destination, ToJson(_extraParams),
                _clientInfo ? _clientInfo->ToString() : "null", _proxy.Host, _proxy.Port);
}

}  // namespace Corvane
