#pragma once
#include "assets/provider/IAssetProvider.h"
#include "base/Errors.h"

/// Base of the asset providers in tests: there is nothing to download, and no asset is known.
struct AssetProviderFixture : Object, Common::IAssetProvider {
  Task<> Initialize() override { return {}; }
  Task<> PreloadAssetsAsync(Progress, CancellationToken, std::vector<std::string>) override { return {}; }
  Task<std::int64_t> GetAssetsDownloadSize(CancellationToken, std::vector<std::string>) override { co_return 0; }
  Task<Ref<const void>> Load(std::string key, const Common::AssetType&, CancellationToken) override {
    throw InvalidOperation("There is no asset " + key);
  }
  void Dispose() override {}
};
