#pragma once
#include "base/Fields.h"

// The records of the exchange that grants a socket session.

namespace Corvane {

inline constexpr const char* kCorvaneVersion = "3.11.3";

struct ClientInfo {
  std::string Version;  ///< of the library that uses this one
  std::string Runtime, OsName, OsVersion;
  std::optional<std::string> Browser = {};
  std::string CorvaneVersion = kCorvaneVersion;

  std::string ToString() const;
  static void Describe(Fields<ClientInfo>& f);
};

using ExtraParams = std::map<std::string, std::string>;

struct ProlongDto {
  std::optional<ClientInfo> Client;
  Corvane::ExtraParams ExtraParams;
  static void Describe(Fields<ProlongDto>& f);
};

struct AuthDto : ProlongDto {
  std::optional<std::string> AccessToken;
  static void Describe(Fields<AuthDto>& f);
};

struct SubProtocolSettings {
  std::string Type, Version, QualifiedName;
  static void Describe(Fields<SubProtocolSettings>& f);
};

/// A transport that the server offers.
struct TransportSettings {
  std::string Type;
  std::vector<SubProtocolSettings> SubProtocols = {};
  std::map<std::string, JsonText> Parameters = {};
  static void Describe(Fields<TransportSettings>& f);
};

struct AuthResponseDto {
  std::optional<std::string> SocketSession;
  std::optional<std::vector<TransportSettings>> Transports;
  static void Describe(Fields<AuthResponseDto>& f);
};

}  // namespace Corvane
