#pragma once
class Container;

namespace Common {

/// The fallbacks of the services that the shared floors ask for. Any real binding beats them, in whatever order.
void InstallFallbacks(Container& container);

}  // namespace Common
