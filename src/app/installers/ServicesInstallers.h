#pragma once

class Container;

namespace Common {

/// The HTTP chain and what stands directly on it: server time, event streams, online status, flags.
void InstallServicesPlatform(Container& container);

}  // namespace Common
