/*
 * Declares the facade through which features get their assets. The protected overrides are reached
 * through the interface, while the public methods serve the preloading. Calls share the setups,
 * one loader and the services in Needs; what differs between calls travels in a Request.
 */
#pragma once

#include "assets/features/AssetServiceAnalytics.h"
#include "assets/features/ConfigurableAssetServiceProvider.h"
#include "assets/features/FeatureCache.h"
#include "assets/features/FeatureSetup.h"
#include "assets/features/IFeatureAssetsFacade.h"
#include "assets/features/PreloadAssetsNotifier.h"
#include "base/Log.h"
#include "common/flags/IUserOnlineStatusProvider.h"

namespace Common::AssetService {

class FeatureAssetsFacade : public Object, public IFeatureAssetsFacade {
 public:
  // The loader needs the concrete provider, since it calls InLanguage on it.
  struct Needs {
    Ref<ConfigurableAssetServiceProvider> Provider;
    Ref<ICachedFeatureValidator> DefaultValidator;
    // The constructor indexes these by content class and throws on a duplicate.
    Many<FeatureSetup> Setups;
    Ref<FeatureCacheMap> CacheMap;
    Ref<PreloadAssetsNotifier> Preloads;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<IAssetServiceAnalytics> Analytics;
  };
  explicit FeatureAssetsFacade(Needs needs);

  // ---- for the preloading

  /// Deletes files that haven't been used for long.
  Task<> CleanupCache(CancellationToken token) { return _use.Provider->ProcessUpdate(std::move(token)); }
  /// Never fails.
  Task<FeatureLoadStatus> DownloadAssetBundles(FeatureType type, std::string featureKey, CancellationToken token);

 protected:
  Task<Assets::AssetStatus> Download(FeatureType type, std::string featureKey, CancellationToken token) override;
  Task<Result> Load(FeatureType type, std::string featureKey, CancellationToken token) override;
  // Runs Load with a time limit, then falls back to the offline copy or InProgress.
  Task<Result> LoadInTime(FeatureType type, std::string featureKey, CancellationToken token) override;
  // Reads only from the device; when that fails it may request a preload.
  Task<Result> LoadFromCache(FeatureType type, std::string featureKey, CancellationToken token) override;

 private:
  // One load with its feature's setup applied. It is passed by value, so each coroutine keeps its
  // own copy while it is suspended.
  struct Request {
    FeatureType Type;
    std::string Key;
    CancellationToken Token;
    bool CanWorkOffline = false, IsPreloaded = false;
    // Set by RequestFor. LoadFromCache leaves it null, so TryLoadFeature must not use it.
    Ref<ICachedFeatureValidator> Validator = {};
  };

  Request RequestFor(FeatureType type, std::string featureKey, CancellationToken token) const;
  Task<Result> LoadFeatureWithDownloading(Request request);
  Task<Result> LoadFeatureWithoutDownloading(Request request);
  Task<Result> LoadFromOfflineMode(Request request);
  Task<Result> TryLoadFeature(Request request, bool useCached);
  void ReportDownloadStarted(FeatureType type, const std::string& featureKey) const;
  void UpdateFeatureValidation(FeatureType type, const std::string& key, ICachedFeatureValidator& validator) const;

  Needs _use;
  std::map<FeatureType, Ref<FeatureSetup>> _featureSetups;
  // Initialised from _use, so it has to be declared after it. One loader serves all loads because
  // it counts the users of each bundle.
  Ref<FeatureAssetsLoader> _loader = std::make_shared<FeatureAssetsLoader>(_use.Provider);
  Ref<ILogger> _logger = GetLogger<FeatureAssetsFacade>();
};

}  // namespace Common::AssetService
