#pragma once
#include "assets/manager/AssetCache.h"
#include "assets/manager/DownloadManager.h"

namespace Assets {

/// Serves keys that name a file by its address. Every file that is ever downloaded passes through here.
class AssetLoaderAssetProvider : public Object, public IAssetProvider {
 public:
  AssetLoaderAssetProvider(Ref<DownloadManager> downloadManager, Ref<AssetCache> assetCache)
      : _downloadManager(std::move(downloadManager)), _assetCache(std::move(assetCache)) {}

  Task<> Initialize() override { return {}; }
  Task<AssetResults> Load(Keys keys, AssetForm form, CancellationToken token) override;
  Task<AssetResults> CheckDownloaded(Keys keys, CancellationToken token) override;
  Task<AssetResults> Download(Keys keys, CancellationToken token, Progress progress) override;
  bool Unload(const Keys& keys) override;
  Task<bool> CheckUpdateAvailable(CancellationToken) override { co_return _assetCache->CheckUpdateAvailable(); }
  Task<> ProcessUpdate(CancellationToken) override;

 private:
  static AssetLoaderKey Parse(const std::string& key);
  Task<AssetResult> DownloadOne(std::string key, CancellationToken token, Progress progress);
  Task<AssetResult> LoadOne(std::string key, AssetForm form, CancellationToken token);

  Ref<DownloadManager> _downloadManager;
  Ref<AssetCache> _assetCache;
  std::set<std::string> _processingKeys;  // addresses: a second call waits and then finds the file
};

}  // namespace Assets
