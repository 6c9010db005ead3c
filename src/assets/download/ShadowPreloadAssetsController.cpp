/*
 * Runs preloads by name and lets others follow them. An entry in _preloadingAssets exists exactly
 * as long as its download runs, and it carries the reporter and the source that waiting callers
 * share.
 */
#include "assets/download/ShadowPreloadAssetsController.h"

#include "base/Container.h"
#include "base/Log.h"

namespace Common {

ShadowPreloadAssetsController::ShadowPreloadAssetsController(Ref<IAssetProvider> assetProvider)
    : _assetProvider(std::move(assetProvider)), _logger(GetLogger<IShadowPreloadAssetsController>()) {}

Task<> ShadowPreloadAssetsController::WaitForPreloadComplete(std::string assetName) {
  auto running = _preloadingAssets.find(assetName);
  if (running == _preloadingAssets.end()) co_return;
  // A copy, because PreloadAsset erases the entry before it completes the source.
  auto done = running->second.DownloadTaskSource;
  co_await done;
}

Ref<DownloadReporter> ShadowPreloadAssetsController::GetCurrentProgressStatus(const std::string& assetName) const {
  auto running = _preloadingAssets.find(assetName);
  return running == _preloadingAssets.end() ? nullptr : running->second.DownloadProgress;
}

Task<bool> ShadowPreloadAssetsController::NeedToPreloadAsset(std::string assetName,
                                                             CancellationToken cancellationToken) {
  co_return co_await _assetProvider->GetAssetsDownloadSize(std::move(cancellationToken), {std::move(assetName)}) > 0;
}

Task<> ShadowPreloadAssetsController::PreloadAsset(std::string assetName, CancellationToken token) {
  if (assetName.empty()) co_return _logger->Error("Empty prefab name tried to be loaded");
  if (!co_await NeedToPreloadAsset(assetName, token)) {
    co_return _logger->Debug("Asset " + assetName + " is already loaded");
  }
  // The size query above may suspend, so two callers can both get here. Looking up and claiming
  // the name is one step, and only the first goes on.
  auto [entry, isNew] = _preloadingAssets.try_emplace(assetName);
  if (!isNew) co_return _logger->Debug("Asset " + assetName + " loading is already in progress");
  _logger->Debug("Asset " + assetName + " loading is started");
  // Shares the reporter and the source with the entry and remains valid after the erase.
  auto progress = entry->second;
  try {
    auto report = [to = progress.DownloadProgress](const Engine::DownloadStatus& status) {
      to->ProgressChanged(status);
    };
    co_await _assetProvider->PreloadAssetsAsync(report, token, {assetName});
    _logger->Debug(assetName + " preload completed");
  } catch (const OperationCanceled&) {
    // Errors stop here so that the cleanup below runs after a failure too.
    _logger->Warning(assetName + " preload failed!", std::current_exception());
  } catch (...) {
    _logger->Error(assetName + " preload failed!", std::current_exception());
  }
  // The entry goes first: whoever is resumed by the source must find the name free and may start
  // it again.
  _preloadingAssets.erase(assetName);
  progress.DownloadTaskSource.TrySetResult();
}

void InstallAssetsDownload(Container& container) {
  container.Bind<ShadowPreloadAssetsController>().As<IShadowPreloadAssetsController>().Single();
}

}  // namespace Common
