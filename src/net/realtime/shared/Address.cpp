#include "net/realtime/shared/Address.h"

#include <unicode/uidna.h>

#include <algorithm>

#include "base/Errors.h"
#include "net/http/Uri.h"
#include "net/realtime/shared/Texts.h"

namespace Corvane {

static int DefaultPortOf(std::string_view scheme) {
  if (scheme == "http" || scheme == "ws") return 80;
  return scheme == "https" || scheme == "wss" ? 443 : -1;
}

static bool IsAscii(char c) { return static_cast<unsigned char>(c) < 0x80; }

/// Empty where the name is no host's.
static std::string AsciiHostOf(std::string_view name) {
  auto host = ::Http::ToLowerAscii(name);
  if (!std::ranges::all_of(name, IsAscii)) {
    UErrorCode status = U_ZERO_ERROR;
    UIDNAInfo info = UIDNA_INFO_INITIALIZER;
    char ascii[256];
    std::unique_ptr<UIDNA, void (*)(UIDNA*)> idna(uidna_openUTS46(UIDNA_NONTRANSITIONAL_TO_ASCII, &status),
                                                  uidna_close);
    int length = uidna_nameToASCII_UTF8(idna.get(), name.data(), int(name.size()), ascii, sizeof ascii, &info, &status);
    if (U_FAILURE(status) || info.errors) return {};
    host.assign(ascii, size_t(length));
  }
  return host.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-._:") == host.npos ? host : std::string();
}

static std::string EscapeBeyondAscii(std::string_view text) {
  std::string escaped;
  for (char c : text) escaped += IsAscii(c) ? std::string(1, c) : ::Http::UriUtil::Encode({&c, 1});
  return escaped;
}

Uri Uri::Parse(std::string_view text) {
  constexpr int kLastPort = 65535;
  if (!::Http::UriUtil::IsValidUrl(text)) throw Error("Invalid URI: The format of the URI could not be determined.");
  text = text.substr(0, text.find('#'));
  Uri uri;
  uri.Scheme = ::Http::ToLowerAscii(text.substr(0, text.find("://")));
  text.remove_prefix(std::min(text.size(), uri.Scheme.size() + 3));

  auto authority = text.substr(0, text.find_first_of("/?"));
  text.remove_prefix(authority.size());
  bool isBracketed = authority.starts_with('[') && authority.contains(']');
  auto host = authority.substr(0, isBracketed ? authority.find(']') + 1 : authority.find(':'));
  auto port = authority.substr(host.size());
  uri.Host = AsciiHostOf(isBracketed ? host.substr(1, host.size() - 2) : host);
  if (uri.Host.empty()) throw Error("Invalid URI: The hostname could not be parsed.");
  uri.Port = DefaultPortOf(uri.Scheme);
  if (!port.empty()) {
    uri.Port = port.starts_with(':') ? ParseNumber<int>(port.substr(1)).value_or(-1) : -1;
    if (uri.Port < 0 || uri.Port > kLastPort) throw Error("Invalid URI: Invalid port specified.");
  }

  auto path = text.substr(0, text.find('?'));
  if (!path.empty()) uri.Path = EscapeBeyondAscii(path);
  if (path.size() < text.size()) uri.Query = EscapeBeyondAscii(text.substr(path.size() + 1));
  return uri;
}

std::string Uri::Authority() const {
  return (Host.contains(':') ? "[" + Host + "]" : Host) + ":" + std::to_string(Port);
}

std::string Uri::ToString() const {
  auto authority = Authority();
  if (Port == DefaultPortOf(Scheme)) authority.erase(authority.rfind(':'));
  return Scheme + "://" + authority + PathAndQuery();
}

std::string Uri::Masked() const { return MaskSession(ToString()); }

std::string MaskSession(std::string text) {
  auto start = text.find(std::string(kSessionParameter) + "=");
  if (start == text.npos) return text;
  start += kSessionParameter.size() + 1;
  return text.replace(start, text.find_first_of("& ", start) - start, "***");
}

WebProxy::WebProxy(const std::string& host, int port)
    : _proxyUri(Uri::Parse("http://" + host + (port == -1 ? "" : ":" + std::to_string(port)))) {}

}  // namespace Corvane
