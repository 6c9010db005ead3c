#pragma once
#include <filesystem>

#include "common/settings/ClientInfoOption.h"

class Container;

namespace UserService {

/// The client for one platform. It needs a ClientInfo of that platform, the HTTP chain, and what the next one binds.
void InstallUserService(Container& container, Common::Platform platform);

/// The device's facts and storages, in this folder. Fails with InvalidOperation for a platform that the engine lacks.
void InstallUserServiceDevice(Container& container, Common::Platform platform, const std::filesystem::path& folder);

}  // namespace UserService
