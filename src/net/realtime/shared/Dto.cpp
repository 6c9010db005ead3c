#include "net/realtime/shared/Dto.h"

#include "net/realtime/shared/Logging.h"

namespace Corvane {

std::string ClientInfo::ToString() const {
  return Format(R"(HVL Client SDK. Version {}. Corvane version {} [runtime="{}", osName="{}", osVersion="{}"])",
                Version, CorvaneVersion, Runtime, OsName, OsVersion);
}

void ClientInfo::Describe(Fields<ClientInfo>& f) {
  f("version", &ClientInfo::Version);
  f("corvaneVersion", &ClientInfo::CorvaneVersion);
  f("runtime", &ClientInfo::Runtime);
  f("osName", &ClientInfo::OsName);
  f("osVersion", &ClientInfo::OsVersion);
  f("browser", &ClientInfo::Browser);
}

void ProlongDto::Describe(Fields<ProlongDto>& f) {
  f("client", &ProlongDto::Client);
  f("extraParams", &ProlongDto::ExtraParams);
}

void AuthDto::Describe(Fields<AuthDto>& f) {
  f.Base<ProlongDto>();
  f("accessToken", &AuthDto::AccessToken);
}

void SubProtocolSettings::Describe(Fields<SubProtocolSettings>& f) {
  f("type", &SubProtocolSettings::Type);
  f("version", &SubProtocolSettings::Version);
  f("qualifiedName", &SubProtocolSettings::QualifiedName);
}

void TransportSettings::Describe(Fields<TransportSettings>& f) {
  f("type", &TransportSettings::Type);
  f("subProtocols", &TransportSettings::SubProtocols);
  f("parameters", &TransportSettings::Parameters);
}

void AuthResponseDto::Describe(Fields<AuthResponseDto>& f) {
  f("socketSession", &AuthResponseDto::SocketSession);
  f("transports", &AuthResponseDto::Transports);
}

}  // namespace Corvane
