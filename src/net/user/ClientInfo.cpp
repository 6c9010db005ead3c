/*
 * Turns what the host says about the client into the parameters of a login request, and checks
 * that none of them is empty.
 */
#include "net/user/ClientInfo.h"

#include "net/platform/ClientTexts.h"

namespace UserService {

using Parameters = ClientInformationRequestParameters;

// Serves both the JSON names and the validation. Its order decides which gap is reported: with
// clientVersion and timeZone both empty, the error names clientVersion.
static constexpr std::pair<const char*, std::string Parameters::*> kClientFields[] = {
    {"clientType", &Parameters::ClientType},         {"clientVersion", &Parameters::ClientVersion},
    {"clientLanguage", &Parameters::ClientLanguage}, {"timeZone", &Parameters::TimeZone},
    {"platformType", &Parameters::PlatformType},     {"containerType", &Parameters::ContainerType},
    {"marketType", &Parameters::MarketType},
};

void Parameters::Describe(Fields<Parameters>& f) {
  for (auto [name, field] : kClientFields) f(name, field);
}

void Parameters::Validate() const {
  for (auto [name, field] : kClientFields) {
    if (!(this->*field).empty()) continue;
    throw ArgumentError("Missing required field '" + std::string(name) + "' in parameters.", "clientInformation");
  }
}

Task<OptionalText> ClientInfo::GetAppsflyerIdAsync() const {
  auto id = AppsflyerId;
  // The host's own id wins over a fetched one, and an empty result becomes a missing text.
  if (id.empty() && FetchAppsflyerId) id = co_await FetchAppsflyerId();
  co_return id.empty() ? OptionalText() : id;
}

Parameters ClientInfo::ToParameters(const OptionalText& clientType) const {
  // The values go by position and are all strings, so a swap against the struct's declaration
  // would still compile. A missing client type becomes empty, which Validate rejects.
  return {clientType.value_or(""), ClientVersion, ClientLanguage, Common::GetTimeZone(), PlatformType,
          ContainerType,           MarketType};
}

}  // namespace UserService
