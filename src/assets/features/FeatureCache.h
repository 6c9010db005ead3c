#pragma once

#include "assets/features/FeatureSetup.h"
#include "assets/manager/KeyFileMap.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"

// What is known of the feature content on the device: for which player it was fetched, and how long it may stay.

namespace Common::AssetService {

using FeatureStore = Named<IDataProvider, DataProviderId::TemporaryFile>;

/// Allows an offline copy for the user and the version of the game that fetched it.
class OfflineModeCacheFeatureValidator : public Object, public ICachedFeatureValidator {
 public:
  OfflineModeCacheFeatureValidator(FeatureStore store, Ref<IRepository<UnsyncedData>> device)
      : _store(std::move(store)), _device(std::move(device)) {}

  bool IsValid(const std::string& featureKey) override;
  void UpdateKey(const std::string& featureKey) override;
  void ClearKey(const std::string& featureKey) override;

 private:
  using Keys = std::map<std::string, std::string>;
  /// Read anew each time: a kept copy would bring the id of a deleted user back to the disk.
  Keys LoadKeysDictionary() const;
  std::string GetActualCacheKey() const;

  Ref<IDataProvider> _store;
  Ref<IRepository<UnsyncedData>> _device;
};

struct FeatureCacheEntry {
  std::string FeatureName, AssetCacheKey;
  bool operator==(const FeatureCacheEntry&) const = default;
  static void Describe(Fields<FeatureCacheEntry>& f);
};

/// Which downloaded bundle belongs to which feature.
class FeatureCacheMap : public Object {
 public:
  FeatureCacheMap(FeatureStore store, Many<FeatureSetup> setups)
      : _store(std::move(store)), _featureSetups(std::move(setups)) {}

  void Update(const FeatureAssetsContentInfo& featureType, const std::string& featureKey);
  /// The default options for a bundle of no known feature.
  CacheCleanupOptions GetCleanupOptions(const std::string& cacheKey);

 private:
  std::vector<FeatureCacheEntry>& Entries();
  const FeatureSetup* FindSetup(const std::string& featureName) const;

  Ref<IDataProvider> _store;
  Many<FeatureSetup> _featureSetups;
  std::optional<std::vector<FeatureCacheEntry>> _featureAssetsCache;
};

/// Names the files that have outlived the lifetime of every feature that uses them.
class FeatureSpecificCacheCleanupStrategy : public Object, public Assets::ICleanupStrategy {
 public:
  static constexpr size_t kMaxFilesToRemove = 10;

  explicit FeatureSpecificCacheCleanupStrategy(Ref<FeatureCacheMap> map) : _featureCacheMap(std::move(map)) {}
  std::vector<std::string> GetFiles(const std::vector<Assets::FileCleanupInfo>& cleanupInfos) override;

 private:
  Ref<FeatureCacheMap> _featureCacheMap;
};

}  // namespace Common::AssetService
