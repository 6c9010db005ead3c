/*
 * Loads a feature's content from its bundles. The loader takes a shared handle on each bundle,
 * asks the provider for all of them at once, decides whether the results suffice, and then fills
 * the content's members item by item. The handles live in the content, so a bundle is unloaded
 * when the last content that holds it lets go.
 */
#include "assets/features/FeatureAssets.h"

#include "assets/features/ConfigurableAssetServiceProvider.h"
#include "assets/manager/AssetKeys.h"
#include "base/Files.h"
#include "engine/content/Bundle.h"
#include "engine/graphics/Sprite.h"
#include "engine/templates/TemplateSources.h"

namespace Common::AssetService {

FeatureLoadStatus ToFeatureStatus(Assets::AssetStatus status) {
  switch (status) {
    case Assets::AssetStatus::None: return FeatureLoadStatus::None;
    case Assets::AssetStatus::Completed: return FeatureLoadStatus::Completed;
    case Assets::AssetStatus::Canceled: return FeatureLoadStatus::Cancelled;
    case Assets::AssetStatus::Failed: return FeatureLoadStatus::Failed;
  }
  throw ArgumentOutOfRange("status", ToText(status));
}

bool IsNotFound(const Assets::AssetResult& result) { return As<Assets::AssetNotFound>(result.Exception); }

std::string FeatureAssetsBundleInfo::AddressIn(const std::string& featureKey, bool readFromCache) const {
  return Assets::AssetServiceKey{featureKey, Key, Version, readFromCache}.ToString();
}

std::vector<FeatureAssetsBundleInfo> FeatureAssetsContentInfo::GetBundleKeys() const {
  std::vector<FeatureAssetsBundleInfo> bundles;
  for (auto& item : Items) {
    // Equality ignores IsOptional, so the first item that names a bundle decides the flag. If
    // From("a") comes before FromOptional("a"), the list holds "a" once, as required.
    if (!std::ranges::count(bundles, item.Bundle)) bundles.push_back(item.Bundle);
  }
  return bundles;
}

Ref<void> FeatureAssetsLoader::Capture(const std::string& featureKey, const FeatureAssetsBundleInfo& bundle) {
  // The address is fixed in the language of this moment, so that the later Unload names the same
  // bundle even if the player has switched the language.
  auto address = _provider->InLanguage({bundle.AddressIn(featureKey)}).front();
  if (auto use = _uses[address].lock()) return use;
  // The handle owns nothing; its pointer only makes it non-null. The work lies in the deleter,
  // which unloads the bundle with the last copy and keeps the provider alive until then.
  Ref<void> use(_provider.get(), [provider = _provider, address](void*) { provider->Unload({address}); });
  // The map holds a weak reference, as a strong one would keep the bundle loaded for good.
  _uses[address] = use;
  return use;
}

/// The result that fails the load; none when all that is required is there, and something at all.
static const Assets::AssetResult* FindFailure(const std::vector<FeatureAssetsBundleInfo>& bundles,
                                              const Assets::AssetResults& results) {
  const Assets::AssetResult* failed = nullptr;
  bool isAnyLoaded = false;
  for (size_t i = 0; i < results.size(); ++i) {
    bool isLoaded = results[i].Status == Assets::AssetStatus::Completed;
    isAnyLoaded |= isLoaded;
    // A bundle that is optional and not found is forgiven; another kind of failure counts even for
    // an optional one. The last such failure wins.
    if (!isLoaded && !(bundles[i].IsOptional && IsNotFound(results[i]))) failed = &results[i];
  }
  // If nothing was loaded, the first result stands for the failure. A single optional bundle that
  // is not found thus still fails the load, and Load reports KeyNotFound.
  return isAnyLoaded || results.empty() ? failed : &results.front();
}

/// False when the bundle has no such item.
static Task<bool> LoadItem(Ref<Engine::Bundle> bundle, const FeatureAssetsContentInfo::Item* item,
                           Ref<FeatureAssets> content) {
  auto keys = bundle->Keys();
  // The added dots make the match end at a whole name part: "skin" fits "skin" and
  // "Anything.skin", but not "myskin".
  auto key = std::ranges::find_if(keys, [&](auto& each) { return ("." + each).ends_with("." + item->ItemKey); });
  if (key == keys.end()) co_return false;
  auto file = co_await bundle->Load<Engine::FileData>(*key);
  std::map<std::string, Ref<Engine::ImageData>> atlases;
  for (auto& name : Engine::AtlasesIn(file->Text)) {
    // The atlases are collected first and registered after the loop, so a load that throws halfway
    // registers none of them.
    if (auto atlas = co_await bundle->Load<Engine::ImageData>(name)) atlases[name] = atlas;
  }
  for (auto& [name, atlas] : atlases) Engine::Sprites::Add(name, atlas);
  item->Assign(*content, file->Text);
  co_return true;
}

Task<FeatureLoadResult<FeatureAssets>> FeatureAssetsLoader::Load(const FeatureAssetsContentInfo* info,
                                                                 std::string featureKey, bool useCached,
                                                                 CancellationToken token) {
  using Result = FeatureLoadResult<FeatureAssets>;
  auto content = info->Make();
  auto bundles = info->GetBundleKeys();
  Assets::IAssetProvider::Keys keys;
  for (auto& bundle : bundles) {
    keys.push_back(bundle.AddressIn(featureKey, useCached));
    // The handles are taken before the load. On an early return or an exception the content goes,
    // and with it the handles that nobody else shares.
    content->_bundles.push_back(Capture(featureKey, bundle));
  }

  auto results = co_await _provider->Load(keys, Assets::AssetForm::Bundle, token);
  if (auto* failed = FindFailure(bundles, results)) {
    if (IsNotFound(*failed)) co_return Result{.Status = FeatureLoadStatus::KeyNotFound, .IsOffline = useCached};
    co_return Result{ToFeatureStatus(failed->Status), nullptr, failed->Exception, useCached};
  }

  for (auto& item : info->Items) {
    // Results stand in the order of the keys, hence of the bundles. With items of the bundles A,
    // A, B the list is A, B, and the items read the results 0, 0 and 1.
    auto& result = results.at(size_t(std::ranges::find(bundles, item.Bundle) - bundles.begin()));
    // After FindFailure only an optional bundle that was not found can be incomplete here; its
    // members stay empty.
    if (result.Status != Assets::AssetStatus::Completed) continue;
    bool isThere = false;
    try {
      // A completed result without an asset is treated like unreadable content: the handler below
      // deletes the file. Exceptions of other types leave the file in place.
      if (!result.Asset) throw Engine::ContentError("The bundle " + result.PathOnDisk + " is damaged.");
      isThere = co_await LoadItem(Assets::AssetOf<Engine::Bundle>(result), &item, content);
    } catch (const Engine::ContentError&) {
      Files::Delete(result.PathOnDisk);  // so that it is downloaded anew
      throw;
    }
    // LoadItem takes no token, so cancellation is noticed between items.
    token.ThrowIfCancelled();
    if (!isThere && !item.Bundle.IsOptional) {
      throw Error("Asset for " + info->Name + " not contains config " + item.ItemKey);
    }
  }
  co_return Result{FeatureLoadStatus::Completed, content, nullptr, useCached};
}

}  // namespace Common::AssetService
