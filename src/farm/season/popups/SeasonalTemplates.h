#pragma once
#include "assets/provider/IAssetProvider.h"

namespace Features::Farm {

/// False also for a key that the content doesn't know.
Task<bool> IsOnDevice(Common::IAssetProvider& assets, std::string key, CancellationToken token);

/// The key of a season's own popup if the device has it; else, after a warning, that of the fallback. `kind` begins the
/// warning.
Task<std::string> SeasonalOr(Common::IAssetProvider& assets, std::string kind, std::string key, std::string fallback,
                             CancellationToken token);

}  // namespace Features::Farm
