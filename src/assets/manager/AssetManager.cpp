/*
 * Sends each key to the provider of its scheme and puts the answers together in one list. Keys for
 * the same provider travel in one call, so results come provider by provider and not in the order
 * of the keys; match them by their own key. BuildAssetManager wires up the providers around one
 * common loader. AssetProviderScope remembers what was loaded through it, so that all of it can be
 * unloaded at once.
 */
#include "assets/manager/AssetManager.h"

#include "assets/manager/AssetLoaderAssetProvider.h"
#include "base/WhenAll.h"

namespace Assets {

void AssetResult::TakeFrom(const AssetResult& other) {
  // The assignment overwrites every field, so the key is set aside first and put back afterwards.
  auto key = std::move(Key);
  *this = other;
  Key = std::move(key);
}

// ---- routing

std::vector<AssetManager::Group> AssetManager::MatchSchemes(const Keys& keys) const {
  std::vector<Group> groups;
  for (auto& key : keys) {
    auto scheme = SchemeOf(key);
    // A text without a scheme is looked up as an empty one; what isn't found goes to the fallback.
    auto known = std::ranges::find(_assetProviders, scheme.value_or(""), [](auto& each) { return each.first; });
    auto& provider = known == _assetProviders.end() ? _fallbackAssetProvider : known->second;
    // Groups go by provider, not by scheme. With a and c for the loader and b for the fallback,
    // the keys a, b, c make the groups (a, c) and (b), and the results come as a, c, b.
    auto group = std::ranges::find(groups, provider, &Group::Provider);
    // The insert may move the groups in memory, so the iterator is taken from its answer.
    if (group == groups.end()) group = groups.insert(group, {provider, {}});
    group->Texts.push_back(key);
  }
  return groups;
}

/// All are started before any is awaited.
static Task<AssetResults> Join(std::vector<Task<AssetResults>> parts) {
  AssetResults all;
  for (auto& part : co_await WhenAll(std::move(parts))) std::ranges::move(part, std::back_inserter(all));
  co_return all;
}

Task<AssetResults> AssetManager::Load(Keys keys, AssetForm form, CancellationToken token) {
  std::vector<Task<AssetResults>> parts;
  // The groups are gone after the loop; each provider gets its texts as its own copy.
  for (auto& group : MatchSchemes(keys)) parts.push_back(group.Provider->Load(group.Texts, form, token));
  return Join(std::move(parts));
}
Task<AssetResults> AssetManager::CheckDownloaded(Keys keys, CancellationToken token) {
  std::vector<Task<AssetResults>> parts;
  for (auto& group : MatchSchemes(keys)) parts.push_back(group.Provider->CheckDownloaded(group.Texts, token));
  return Join(std::move(parts));
}
Task<AssetResults> AssetManager::Download(Keys keys, CancellationToken token, Progress progress) {
  std::vector<Task<AssetResults>> parts;
  for (auto& group : MatchSchemes(keys)) parts.push_back(group.Provider->Download(group.Texts, token, progress));
  return Join(std::move(parts));
}

bool AssetManager::Unload(const Keys& keys) {
  return std::ranges::all_of(MatchSchemes(keys), [](auto& group) { return group.Provider->Unload(group.Texts); });
}

Task<> AssetManager::Initialize() {
  std::vector<Task<>> all;
  for (auto& [scheme, provider] : _assetProviders) all.push_back(provider->Initialize());
  return WhenAll(std::move(all));
}
Task<bool> AssetManager::CheckUpdateAvailable(CancellationToken token) {
  bool all = true;
  for (auto& [scheme, provider] : _assetProviders) all &= co_await provider->CheckUpdateAvailable(token);
  co_return all;
}
Task<> AssetManager::ProcessUpdate(CancellationToken token) {
  // The providers' updates are gathered and awaited together, while CheckUpdateAvailable asks one
  // provider after another.
  std::vector<Task<>> all;
  for (auto& [scheme, provider] : _assetProviders) all.push_back(provider->ProcessUpdate(token));
  return WhenAll(std::move(all));
}

Ref<AssetManager> BuildAssetManager(AssetManagerSetup setup) {
  auto files = std::make_shared<KeyFileMap>(setup.Storage, setup.Folder, setup.CleanupStrategy);
  // All service providers get this same loader. They share its cache and its busy addresses, so
  // two of them don't download one address at the same time.
  auto loader = std::make_shared<AssetLoaderAssetProvider>(
      std::make_shared<DownloadManager>(setup.HttpService, setup.Postprocessors),
      std::make_shared<AssetCache>(files, setup.PathFormatter));
  auto service = [&](const AssetsServiceAssetProviderOptions& options, std::string instance) {
    return std::make_shared<AssetsServiceAssetProvider>(loader, setup.AssetsService, options, std::move(instance));
  };
  AssetManager::Providers providers{{"assetsservice", service(setup.ServiceOptions, std::string(kDefaultInstance))},
                                    {"assetloader", loader}};
  for (auto& [name, options] : setup.Instances) {
    // SchemeOf needs the colon to see a scheme. It also lowers the letters, as it does for keys in
    // MatchSchemes: "EU" is found as "assetsservice-eu". A name with a character that no scheme
    // may have, such as "_", throws here.
    auto scheme = SchemeOf("assetsservice-" + name + ":").value();
    providers.emplace_back(scheme, service(options, name));
  }
  auto fallback = setup.FallbackAssetProvider;
  // MatchSchemes calls the fallback without a test, so there must be one.
  if (!fallback) fallback = std::make_shared<NullAssetProvider>();
  return std::make_shared<AssetManager>(std::move(providers), std::move(fallback));
}

// ---- scopes

Task<AssetResults> AssetProviderScope::Load(Keys keys, AssetForm form, CancellationToken token) {
  // Noted before the load starts, so that Dispose also covers loads that fail or are still
  // running.
  _assets.insert(keys.begin(), keys.end());
  return _provider->Load(std::move(keys), form, std::move(token));
}

bool AssetProviderScope::Unload(const Keys& keys) {
  // Forgotten here, so that Dispose doesn't unload them a second time.
  for (auto& key : keys) _assets.erase(key);
  return _provider->Unload(keys);
}

void AssetProviderScope::Dispose() {
  // The list is emptied before the call, so a second Dispose finds nothing to unload.
  auto assets = std::exchange(_assets, {});
  if (!assets.empty()) _provider->Unload({assets.begin(), assets.end()});
}

}  // namespace Assets
