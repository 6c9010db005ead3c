#pragma once
#include "assets/provider/IAssetProvider.h"
#include "engine/content/Catalogue.h"

class ILogger;

namespace Common {

/// Tells its listeners how far a download has come.
class DownloadReporter : public Object {
 public:
  Event<const Engine::DownloadStatus&> ProgressChanged;
};

/// Downloads what screens need before they are asked for.
struct IShadowPreloadAssetsController {
  virtual ~IShadowPreloadAssetsController() = default;
  virtual bool IsPreloadInProcess(const std::string& assetName) const = 0;
  /// Ends with the preload that runs, however that ends; at once when none runs.
  virtual Task<> WaitForPreloadComplete(std::string assetName) = 0;
  /// None when none runs.
  virtual Ref<DownloadReporter> GetCurrentProgressStatus(const std::string& assetName) const = 0;
  virtual Task<bool> NeedToPreloadAsset(std::string assetName, CancellationToken cancellationToken) = 0;
  /// One at a time for each name. A failed download is logged; ask again whether something is still missing.
  virtual Task<> PreloadAsset(std::string assetName, CancellationToken token) = 0;
};

class ShadowPreloadAssetsController : public Object, public IShadowPreloadAssetsController {
 public:
  explicit ShadowPreloadAssetsController(Ref<IAssetProvider> assetProvider);
  bool IsPreloadInProcess(const std::string& assetName) const override { return _preloadingAssets.contains(assetName); }
  Task<> WaitForPreloadComplete(std::string assetName) override;
  Ref<DownloadReporter> GetCurrentProgressStatus(const std::string& assetName) const override;
  Task<bool> NeedToPreloadAsset(std::string assetName, CancellationToken cancellationToken) override;
  Task<> PreloadAsset(std::string assetName, CancellationToken token) override;

 private:
  struct AssetDownloadProgress {
    Ref<DownloadReporter> DownloadProgress = std::make_shared<DownloadReporter>();
    CompletionSource<> DownloadTaskSource;
  };
  Ref<IAssetProvider> _assetProvider;
  Ref<ILogger> _logger;
  std::map<std::string, AssetDownloadProgress> _preloadingAssets;
};

void InstallAssetsDownload(Container& container);

}  // namespace Common
