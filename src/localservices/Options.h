#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

namespace LocalServices {

/// A tester's mistake in the command line, unlike a fault of the services' content.
struct WrongOption : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

/// What a tester asks of the services.
struct Options {
  /// --services: the "https://" address of real services, or the folder of the local ones' store.
  std::string Services;
  int Level = 0;                      ///< --level 12: moves the player there; 0: leaves the player alone
  std::map<std::string, bool> Flags;  ///< --flags MyFarm=off,MyFarmV2=on: for this run, by the names in flags.json
  int Days = 0;                       ///< --days 3: the services' clock goes ahead, for good
  std::set<std::string> Faults;       ///< --fault offline, maintenance, other-device, ban, ...
  std::vector<std::string> Give;      ///< --give restore: grants that bonus of bonuses.json
  std::string Link;                   ///< --link URL: the link that opened the game

  bool UsesRealServices() const { return Services.starts_with("https://"); }
  /// Takes these options out of a command line. Throws WrongOption.
  static Options TakeFrom(std::vector<const char*>& arguments);
};

}  // namespace LocalServices
