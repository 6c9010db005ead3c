#pragma once
#include "assets/download/DownloadData.h"
#include "assets/provider/IAssetProvider.h"

namespace Features::GoldenGlade {

namespace GladeAddressablesNames {
inline constexpr auto GladeFeatureLabel = "Glade_Feature";
}

// The names count glade maps from 1.
inline std::string GetGladeMapAssetName(int gladeMapIndex) { return "Glade_" + std::to_string(gladeMapIndex + 1); }
inline std::string GetGladeConfigKey(int gladeMapIndex) { return "GladeConfig_" + std::to_string(gladeMapIndex + 1); }

/// What the device lacks of the feature and of the glade maps up to this one.
Task<std::vector<Common::DownloadData>> GetAssetList(Ref<Common::IAssetProvider> assets, int latestMapIndex,
                                                     CancellationToken token);

}  // namespace Features::GoldenGlade
