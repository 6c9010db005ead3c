#pragma once
#include "base/Container.h"

namespace Common {

/// The configurations that the server chooses for each player, and the options that features read them by. A feature
/// binds SegmentedOptionProvider<ItsConfig> as IOptionsRegistrator, single.
void InstallSegmentConfigs(Container& container);

}  // namespace Common
