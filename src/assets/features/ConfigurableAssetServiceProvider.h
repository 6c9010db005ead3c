#pragma once

#include "assets/manager/AssetCache.h"
#include "assets/manager/AssetProvider.h"

namespace Common::AssetService {

/// Sends every key of the assets service to the provider of the player's language.
class ConfigurableAssetServiceProvider : public Object, public Assets::IAssetProvider {
 public:
  ConfigurableAssetServiceProvider(Ref<Assets::IAssetProvider> manager, std::string defaultLanguage)
      : _manager(std::move(manager)), _defaultLanguage(std::move(defaultLanguage)) {}

  Task<> Initialize() override { return _manager->Initialize(); }
  Task<Assets::AssetResults> Load(Keys keys, Assets::AssetForm form, CancellationToken token) override {
    return _manager->Load(InLanguage(std::move(keys)), form, std::move(token));
  }
  Task<Assets::AssetResults> CheckDownloaded(Keys keys, CancellationToken token) override {
    return _manager->CheckDownloaded(InLanguage(std::move(keys)), std::move(token));
  }
  Task<Assets::AssetResults> Download(Keys keys, CancellationToken token, Progress progress) override {
    return _manager->Download(InLanguage(std::move(keys)), std::move(token), std::move(progress));
  }
  /// Takes the keys that InLanguage gave at the time of the load: the language may be another one since.
  bool Unload(const Keys& keys) override { return _manager->Unload(keys); }
  Task<bool> CheckUpdateAvailable(CancellationToken token) override { return _manager->CheckUpdateAvailable(token); }
  Task<> ProcessUpdate(CancellationToken token) override { return _manager->ProcessUpdate(std::move(token)); }

  Keys InLanguage(Keys keys) const;

 private:
  Ref<Assets::IAssetProvider> _manager;
  std::string _defaultLanguage;
};

/// Gives each key and address a file of its own. Nothing of the address, which a server chooses, stands in the name.
class CdnUrlPathFormatter : public Assets::IAssetLoaderPathFormatter {
 public:
  explicit CdnUrlPathFormatter(std::string dataPath) : _dataPath(std::move(dataPath)) {}
  std::string GetPath(const Assets::AssetLoaderKey& key) override;

 private:
  std::string _dataPath;
};

}  // namespace Common::AssetService
