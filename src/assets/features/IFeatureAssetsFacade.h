#pragma once

#include "assets/features/FeatureAssets.h"

namespace Common::AssetService {

/// Where features get their downloadable content. T is a content class, the key its asset id at the assets service.
/// A load never fails: its status says whether the feature has its content or keeps its neutral art.
class IFeatureAssetsFacade {
 public:
  virtual ~IFeatureAssetsFacade() = default;

  /// Puts the content on the device.
  template <class T>
  Task<Assets::AssetStatus> DownloadFeature(std::string featureKey, CancellationToken token) {
    return Download(&ContentInfoOf<T>(), std::move(featureKey), std::move(token));
  }
  /// Downloaded now, preloaded or from the offline copy, as the FeatureSetup of T allows.
  template <class T>
  Task<FeatureLoadResult<T>> LoadFeature(std::string featureKey, CancellationToken token) {
    return Typed<T>(Load(&ContentInfoOf<T>(), std::move(featureKey), std::move(token)));
  }
  /// For a screen that waits: after some seconds it gets the offline copy or nothing, and the download goes on.
  template <class T>
  Task<FeatureLoadResult<T>> LoadFeatureInTime(std::string featureKey, CancellationToken token) {
    return Typed<T>(LoadInTime(&ContentInfoOf<T>(), std::move(featureKey), std::move(token)));
  }
  /// What is on the device, without asking the assets service.
  template <class T>
  Task<FeatureLoadResult<T>> LoadFeatureFromCache(std::string featureKey, CancellationToken token) {
    return Typed<T>(LoadFromCache(&ContentInfoOf<T>(), std::move(featureKey), std::move(token)));
  }

 protected:
  using FeatureType = const FeatureAssetsContentInfo*;
  using Result = FeatureLoadResult<FeatureAssets>;

  virtual Task<Assets::AssetStatus> Download(FeatureType type, std::string featureKey, CancellationToken token) = 0;
  virtual Task<Result> Load(FeatureType type, std::string featureKey, CancellationToken token) = 0;
  virtual Task<Result> LoadInTime(FeatureType type, std::string featureKey, CancellationToken token) = 0;
  virtual Task<Result> LoadFromCache(FeatureType type, std::string featureKey, CancellationToken token) = 0;

 private:
  template <class T>
  static Task<FeatureLoadResult<T>> Typed(Task<Result> load) {
    auto result = co_await std::move(load);
    co_return FeatureLoadResult<T>{result.Status, std::static_pointer_cast<T>(result.Feature), result.Exception,
                                   result.IsOffline};
  }
};

}  // namespace Common::AssetService
