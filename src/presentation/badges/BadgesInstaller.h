#pragma once
class Container;

namespace Common {

/// Binds what places badges and the controllers of the screens that carry them.
void InstallBadges(Container& container);

}  // namespace Common
