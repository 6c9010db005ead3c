#pragma once
#include "assets/provider/IAssetProvider.h"

namespace Features::Farm {

/// The key of a season's own popup if the device has it; else, after a warning, that of the fallback. `kind` begins the
/// warning.
Task<std::string> SeasonalOr(Common::IAssetProvider& assets, std::string kind, std::string key, std::string fallback,
                             CancellationToken token);

}  // namespace Features::Farm
