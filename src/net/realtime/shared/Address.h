#pragma once
#include <string>
#include <string_view>

namespace Corvane {

/// An absolute address, taken apart.
struct Uri {
  /// Fails with Error, whose message says what is wrong. Nothing that it accepts can break a line of a request.
  static Uri Parse(std::string_view text);

  std::string Scheme;  ///< in lower case
  std::string Host;    ///< in lower case and in ASCII; an IPv6 address without its brackets
  int Port = -1;       ///< that of the scheme where none is written; -1 where that has none
  std::string Path = "/";
  std::string Query;  ///< without the "?"

  /// "host:443": the port is always written.
  std::string Authority() const;
  std::string PathAndQuery() const { return Query.empty() ? Path : Path + "?" + Query; }
  std::string ToString() const;
  /// Logs and errors show the address so.
  std::string Masked() const;
};

inline constexpr std::string_view kSessionParameter = "socket_session";

/// The text with a mask in the place of the value of "socket_session".
std::string MaskSession(std::string text);

/// The HTTP proxy that every destination is reached through.
class WebProxy {
 public:
  /// The port -1: none is written.
  WebProxy(const std::string& host, int port);
  const Uri& GetProxy() const { return _proxyUri; }

 private:
  Uri _proxyUri;
};

struct WebProxyConfig {
  std::string Host;
  int Port = 0;
};

}  // namespace Corvane
