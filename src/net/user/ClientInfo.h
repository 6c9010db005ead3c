#pragma once
#include <functional>

#include "base/Fields.h"
#include "base/Task.h"
#include "common/settings/ClientInfoOption.h"
#include "net/user/Authenticators.h"

namespace UserService {

using Common::Platform;

struct DeepLink {
  std::string Url, Type;
};

/// Goes with every login and renewal; none of it may be empty.
struct ClientInformationRequestParameters {
  std::string ClientType, ClientVersion, ClientLanguage, TimeZone, PlatformType, ContainerType, MarketType;

  /// Fails with ArgumentError, which names the first field that is empty.
  void Validate() const;
  static void Describe(Fields<ClientInformationRequestParameters>& f);
};

/// What the host tells the client about itself. One for the application.
struct ClientInfo : Common::ClientInfoOption {
  Common::ApplicationName ApplicationNames;
  std::optional<DeepLink> Link;  ///< that has opened the game
  /// Asked each time while AppsflyerId is empty.
  std::function<Task<std::string>()> FetchAppsflyerId;

  Task<OptionalText> GetAppsflyerIdAsync() const;
  ClientInformationRequestParameters ToParameters(const OptionalText& clientType) const;
};

}  // namespace UserService
