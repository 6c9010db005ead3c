#pragma once

class Container;

namespace Common {

/// The configuration that names the lowest version that may play.
void InstallForceUpdate(Container& container);

}  // namespace Common
