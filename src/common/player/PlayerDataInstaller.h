#pragma once
#include <string>

class Container;

namespace Common {

/// The stored records and their repositories, with their files below this folder. Needed beside them: IRandom,
/// ITimeService, the catalogue, the analytics stream, the online status and the feature flags.
void InstallPlayerData(Container& container, std::string persistentFolder);

}  // namespace Common
