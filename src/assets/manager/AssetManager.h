#pragma once
#include "assets/manager/AssetCache.h"
#include "assets/manager/AssetsServiceAssetProvider.h"
#include "assets/manager/DownloadManager.h"

namespace Assets {

/// Hands every key to the provider of its scheme, and those without one to a fallback. Results stand in the order of
/// the providers, then of the keys.
class AssetManager : public Object, public IAssetProvider {
 public:
  using Providers = std::vector<std::pair<std::string, Ref<IAssetProvider>>>;  // by scheme, in small letters
  AssetManager(Providers assetProviders, Ref<IAssetProvider> fallbackAssetProvider)
      : _assetProviders(std::move(assetProviders)), _fallbackAssetProvider(std::move(fallbackAssetProvider)) {}

  Task<> Initialize() override;
  Task<AssetResults> Load(Keys keys, AssetForm form, CancellationToken token) override;
  Task<AssetResults> CheckDownloaded(Keys keys, CancellationToken token) override;
  Task<AssetResults> Download(Keys keys, CancellationToken token, Progress progress) override;
  bool Unload(const Keys& keys) override;
  Task<bool> CheckUpdateAvailable(CancellationToken token) override;
  Task<> ProcessUpdate(CancellationToken token) override;

 private:
  struct Group {
    Ref<IAssetProvider> Provider;
    Keys Texts;
  };
  std::vector<Group> MatchSchemes(const Keys& keys) const;

  Providers _assetProviders;
  Ref<IAssetProvider> _fallbackAssetProvider;
};

/// What the manager and all behind it is made of.
struct AssetManagerSetup {
  Ref<Http::IHttpService> HttpService;
  Ref<Common::IPersistentStorage> Storage;  ///< of the list of files
  std::filesystem::path Folder;             ///< of the files
  Ref<IAssetsService> AssetsService;
  AssetsServiceAssetProviderOptions ServiceOptions;
  /// Further providers of the assets service, by the name that their scheme "assetsservice-name" has.
  std::vector<std::pair<std::string, AssetsServiceAssetProviderOptions>> Instances = {};
  Ref<IAssetLoaderPathFormatter> PathFormatter;
  std::vector<Ref<IFilePostprocessor>> Postprocessors = {};
  Ref<ICleanupStrategy> CleanupStrategy = {};      ///< none: files stay
  Ref<IAssetProvider> FallbackAssetProvider = {};  ///< none: one that has nothing
};
Ref<AssetManager> BuildAssetManager(AssetManagerSetup setup);

/// Remembers what was loaded through it and unloads that when it is disposed.
class AssetProviderScope : public Object, public IAssetProvider, public IDisposable {
 public:
  explicit AssetProviderScope(Ref<IAssetProvider> provider) : _provider(std::move(provider)) {}

  Task<AssetResults> Load(Keys keys, AssetForm form, CancellationToken token) override;
  bool Unload(const Keys& keys) override;
  void Dispose() override;

  Task<> Initialize() override { return _provider->Initialize(); }
  Task<AssetResults> CheckDownloaded(Keys keys, CancellationToken token) override {
    return _provider->CheckDownloaded(std::move(keys), std::move(token));
  }
  Task<AssetResults> Download(Keys keys, CancellationToken token, Progress progress) override {
    return _provider->Download(std::move(keys), std::move(token), std::move(progress));
  }
  Task<bool> CheckUpdateAvailable(CancellationToken token) override {
    return _provider->CheckUpdateAvailable(std::move(token));
  }
  Task<> ProcessUpdate(CancellationToken token) override { return _provider->ProcessUpdate(std::move(token)); }

 private:
  Ref<IAssetProvider> _provider;
  std::set<std::string> _assets;
};

}  // namespace Assets
