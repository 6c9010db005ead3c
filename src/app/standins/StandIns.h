#pragma once
class Container;

namespace Common {

/// Takes the place of services that aren't built yet, so that the game runs without them. Each is bound only while
/// nothing else is bound to its contract: a service that lands replaces it by being there. Then its line goes.
void InstallStandIns(Container& container);

}  // namespace Common
