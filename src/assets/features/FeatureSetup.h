#pragma once

#include <chrono>
#include <optional>

#include "assets/features/FeatureAssets.h"
#include "base/Container.h"

namespace Common::AssetService {

struct CacheCleanupOptions {
  /// How long a file stays after its last use.
  std::chrono::seconds AssetsCacheLifeTime = std::chrono::days(50);
};

struct FeatureAssetNameResolveResult {
  static FeatureAssetNameResolveResult FromSuccess(std::vector<std::string> names) { return {false, std::move(names)}; }
  static FeatureAssetNameResolveResult FromError(bool isNeedRetryResolve) { return {isNeedRetryResolve, {}}; }
  bool IsSuccess() const { return !AssetNames.empty(); }

  bool IsNeedResolveRetry = false;
  std::vector<std::string> AssetNames;
};

/// Names the assets of a feature whose content changes from run to run of its event.
struct IFeatureAssetNameResolver {
  virtual ~IFeatureAssetNameResolver() = default;
  virtual Task<FeatureAssetNameResolveResult> ResolveFeatureAssetName(CancellationToken token) = 0;
  virtual std::string GetFeatureAssetName(const std::string& parameter) const = 0;
};

/// Says whether the copy on the device may be used without asking the assets service.
struct ICachedFeatureValidator {
  virtual ~ICachedFeatureValidator() = default;
  virtual bool IsValid(const std::string& featureKey) = 0;
  /// The content was just fetched.
  virtual void UpdateKey(const std::string& featureKey) = 0;
  virtual void ClearKey(const std::string& featureKey) = 0;
};

enum class RetryReason { None, UserSessionUpdated, OnlineStatusChanged, LastTryFailed, LocaleChanged };

struct IFeaturePreloadRetryStrategy {
  virtual ~IFeaturePreloadRetryStrategy() = default;
  /// Ends when the feature should be preloaded again; with None when it is cancelled.
  virtual Task<RetryReason> WaitForRetryNeeded(FeatureLoadStatus lastResult, CancellationToken token) = 0;
};

/// A developer can serve a feature's bundles from files on his own machine.
struct FeatureAssetMockSetup {
  std::string FeatureAssetName;
  std::map<std::string, std::string> Bundles;  ///< the file of each
};

/// Made at its first use, and kept. None without a maker.
template <class T>
class MadeOnce {
 public:
  template <class Bound>
  void MakeWith(Container& container) {
    _make = [factory = Factory<Bound>(container.weak_from_this())] -> Ref<T> { return factory.Create(); };
  }
  const Ref<T>& operator()() {
    if (!_made && _make) _made = _make();
    return _made;
  }

 private:
  std::function<Ref<T>()> _make;
  Ref<T> _made;
};

/// How the content of one content class is fetched and kept.
struct FeatureSetup {
  const FeatureAssetsContentInfo* FeatureType = nullptr;
  bool IsNeedPreload = false;
  bool IsWithDownloadOnLoading = false;  ///< a load doesn't rely on the preloaded copy
  bool IsOfflineEnabled = false;
  std::string AssetName;  ///< to preload, where there is no resolver
  std::optional<CacheCleanupOptions> CleanupOptions;
  MadeOnce<IFeatureAssetNameResolver> AssetNameResolver;
  MadeOnce<ICachedFeatureValidator> CachedFeatureValidator;
  MadeOnce<IFeaturePreloadRetryStrategy> RetryStrategy;
};

/// For an installer. The classes that it names have to be bound.
///
///   SetupDynamicFeature<StoreSkinAssets>(container).WithOfflineMode().WithPreload("DYNAMIC_STORE_RESKIN").Install();
class [[nodiscard]] FeatureSetupBuilder {
 public:
  FeatureSetupBuilder(Container& container, const FeatureAssetsContentInfo& featureType) : _container(container) {
    _setup->FeatureType = &featureType;
  }

  FeatureSetupBuilder& WithOfflineMode() { return _setup->IsOfflineEnabled = true, *this; }
  template <class Validator>
  FeatureSetupBuilder& WithOfflineMode() {
    return _setup->CachedFeatureValidator.MakeWith<Validator>(_container), WithOfflineMode();
  }
  FeatureSetupBuilder& WithPreload(std::string assetName) {
    _setup->IsNeedPreload = true;
    _setup->AssetName = std::move(assetName);
    return SetRetriesStrategy<IFeaturePreloadRetryStrategy>();
  }
  template <class Resolver>
  FeatureSetupBuilder& WithPreload() {
    return _setup->AssetNameResolver.MakeWith<Resolver>(_container), WithPreload("");
  }
  /// Belongs after WithPreload.
  template <class Strategy>
  FeatureSetupBuilder& SetRetriesStrategy() {
    return _setup->RetryStrategy.MakeWith<Strategy>(_container), *this;
  }
  FeatureSetupBuilder& DownloadAssetsOnLoad() { return _setup->IsWithDownloadOnLoading = true, *this; }
  FeatureSetupBuilder& SetCacheCleanupOptions(CacheCleanupOptions options) {
    return _setup->CleanupOptions = options, *this;
  }
  FeatureSetupBuilder& WithMockSetup(FeatureAssetMockSetup mockSetup) {
    _container.Bind<FeatureAssetMockSetup>(std::make_shared<FeatureAssetMockSetup>(std::move(mockSetup)));
    return *this;
  }
  void Install() { _container.Bind<FeatureSetup>(_setup); }

 private:
  Container& _container;
  Ref<FeatureSetup> _setup = std::make_shared<FeatureSetup>();
};

template <class T>
FeatureSetupBuilder SetupDynamicFeature(Container& container) {
  return {container, ContentInfoOf<T>()};
}

}  // namespace Common::AssetService
