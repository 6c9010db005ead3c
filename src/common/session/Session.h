#pragma once
#include <string>

#include "base/Event.h"

// What services need to know of the login.

namespace Common {

class IUserSessionNotifier {
 public:
  virtual ~IUserSessionNotifier() = default;
  Event<const std::string&> UserChanged;     ///< with the id of the user
  Event<const std::string&> SessionChanged;  ///< with the id of the session
};

class ILoginState {
 public:
  virtual ~ILoginState() = default;
  virtual bool IsLoggedIn() const = 0;
};

/// Where the game's services are. Set at the start, before anything else is made.
struct ServerSideInfo {
  std::string SelectedBaseUrl;  ///< ends with "/"
  std::string ProxyIP;
  int ProxyPort = 0;
};

}  // namespace Common
