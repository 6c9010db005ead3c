#pragma once
#include <string>

#include "base/Task.h"

namespace Common {

enum class ProfileState { Undefined, Fetching, Received, Failed };

struct ZebProfile {
  std::string FirstName, LastName, ContestPlayerName;
  ProfileState State = ProfileState::Undefined;
};

/// The player's names on the server. They are fetched with each session and at each arrival on the map.
class IUserProfileServiceWrapper {
 public:
  virtual ~IUserProfileServiceWrapper() = default;
  virtual const ZebProfile& CurrentProfile() const = 0;
  // Neither task fails: CurrentProfile tells how it went.
  virtual Task<> FetchProfile() = 0;
  virtual Task<> UpdateUserProfile(std::string contestPlayerName) = 0;
};

/// The name that boards show: the contest name, else the first name, else a translated default.
Task<std::string> GetPlayerContestName(ZebProfile profile);

}  // namespace Common
