#pragma once
#include "assets/provider/AssetProviderFixture.h"
#include "base/Container.h"

/// Takes the place of the game's asset provider for what is made from now on. One asset isn't on the device, and can't
/// be downloaded until that is allowed.
struct MissingAsset : AssetProviderFixture {
  static Ref<MissingAsset> Install(Container& container, std::string key) {
    auto provider = std::make_shared<MissingAsset>();
    provider->_inner = container.Resolve<Common::IAssetProvider>();
    provider->_key = std::move(key);
    container.Unbind<Common::IAssetProvider>();
    container.Bind<Common::IAssetProvider>(provider);
    return provider;
  }
  Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string> keys) override {
    if (std::ranges::count(keys, _key) && !IsThere) co_return 1;
    co_return co_await _inner->GetAssetsDownloadSize(token, keys);
  }
  Task<> PreloadAssetsAsync(Progress progress, CancellationToken token, std::vector<std::string> keys) override {
    if (std::ranges::count(keys, _key) && !IsThere) {
      if (!IsAllowed) throw Error("no network");
      IsThere = true;
    }
    co_await _inner->PreloadAssetsAsync(progress, token, keys);
  }
  Task<Ref<const void>> Load(std::string key, const Common::AssetType& type, CancellationToken token) override {
    return _inner->Load(key, type, token);
  }

  bool IsAllowed = false, IsThere = false;

 private:
  Ref<Common::IAssetProvider> _inner;
  std::string _key;
};
