#include "assets/features/FeatureCache.h"

#include "assets/manager/AssetKeys.h"
#include "base/Log.h"
#include "base/WallClock.h"
#include "engine/device/Device.h"

namespace Common::AssetService {

static constexpr const char* kFilesDictionaryKey = "OfflineFeatureKeys";
static constexpr const char* kFeatureAssetsCacheKey = "FeatureCacheMap";

// ---- offline copies

auto OfflineModeCacheFeatureValidator::LoadKeysDictionary() const -> Keys {
  return _store->Get<Keys>(kFilesDictionaryKey).value_or(Keys());
}

std::string OfflineModeCacheFeatureValidator::GetActualCacheKey() const {
  return _device->Get()->UserID + Engine::Device().Facts.ApplicationVersion;
}

bool OfflineModeCacheFeatureValidator::IsValid(const std::string& featureKey) {
  auto keys = LoadKeysDictionary();
  return keys.contains(featureKey) && keys[featureKey] == GetActualCacheKey();
}

void OfflineModeCacheFeatureValidator::UpdateKey(const std::string& featureKey) {
  if (IsValid(featureKey)) return;
  auto keys = LoadKeysDictionary();
  keys[featureKey] = GetActualCacheKey();
  _store->SetAsync(kFilesDictionaryKey, keys).Forget();
}

void OfflineModeCacheFeatureValidator::ClearKey(const std::string& featureKey) {
  auto keys = LoadKeysDictionary();
  if (keys.erase(featureKey)) _store->SetAsync(kFilesDictionaryKey, keys).Forget();
}

// ---- lifetimes

void FeatureCacheEntry::Describe(Fields<FeatureCacheEntry>& f) {
  f("FeatureName", &FeatureCacheEntry::FeatureName);
  f("AssetCacheKey", &FeatureCacheEntry::AssetCacheKey);
}

std::vector<FeatureCacheEntry>& FeatureCacheMap::Entries() {
  using List = std::vector<FeatureCacheEntry>;
  if (!_featureAssetsCache) _featureAssetsCache = _store->Get<List>(kFeatureAssetsCacheKey).value_or(List());
  return *_featureAssetsCache;
}

const FeatureSetup* FeatureCacheMap::FindSetup(const std::string& featureName) const {
  auto found = std::ranges::find(_featureSetups, featureName, [](auto& setup) { return setup->FeatureType->Name; });
  return found == _featureSetups.end() ? nullptr : found->get();
}

void FeatureCacheMap::Update(const FeatureAssetsContentInfo& featureType, const std::string& featureKey) {
  auto& entries = Entries();
  auto before = entries;
  for (auto& bundle : featureType.GetBundleKeys()) {
    auto key = Assets::AssetServiceKey{featureKey, bundle.Key, bundle.Version}.GetKeyInCache(Assets::kDefaultInstance);
    auto known = std::ranges::find(entries, key.Key, &FeatureCacheEntry::AssetCacheKey);
    (known == entries.end() ? entries.emplace_back() : *known) = {featureType.Name, key.Key};
  }
  if (auto count = std::erase_if(entries, [this](auto& entry) { return !FindSetup(entry.FeatureName); })) {
    GetLogger<FeatureCacheMap>()->Information("Cache entries with outdated Feature names removed. count: " +
                                              std::to_string(count));
  }
  if (entries != before) _store->SetAsync(kFeatureAssetsCacheKey, entries).Forget();
}

CacheCleanupOptions FeatureCacheMap::GetCleanupOptions(const std::string& cacheKey) {
  // The key of a file begins with its language, that of an entry always with the default one.
  auto entry = std::ranges::find_if(Entries(), [&](const FeatureCacheEntry& each) {
    return each.AssetCacheKey.starts_with(Assets::kDefaultInstance) &&
           cacheKey.ends_with(each.AssetCacheKey.substr(Assets::kDefaultInstance.size()));
  });
  auto* setup = entry == Entries().end() ? nullptr : FindSetup(entry->FeatureName);
  return setup && setup->CleanupOptions ? *setup->CleanupOptions : CacheCleanupOptions();
}

std::vector<std::string> FeatureSpecificCacheCleanupStrategy::GetFiles(
    const std::vector<Assets::FileCleanupInfo>& cleanupInfos) {
  auto now = WallClock().UtcNow();
  std::vector<std::string> paths;
  for (auto& file : cleanupInfos) {
    auto isOutlived = [&](auto& key) {
      return now - file.LastAccessTime > _featureCacheMap->GetCleanupOptions(key).AssetsCacheLifeTime;
    };
    if (paths.size() < kMaxFilesToRemove && std::ranges::all_of(file.Keys, isOutlived)) paths.push_back(file.Path);
  }
  return paths;
}

}  // namespace Common::AssetService
