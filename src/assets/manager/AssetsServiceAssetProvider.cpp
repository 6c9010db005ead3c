/*
 * Translates keys of the assets service into keys of the asset loader and brings the loader's
 * answers back. Load, CheckDownloaded and Download differ in the call they forward; Handle does
 * the rest, with FindAddresses asking the service for the items that aren't read from the cache. A
 * failure there stays with its item while the others go on to the loader.
 */
#include "assets/manager/AssetsServiceAssetProvider.h"

#include "base/Errors.h"

namespace Assets {

void AssetDataDto::Describe(Fields<AssetDataDto>& f) {
  f("name", &AssetDataDto::name);
  f("type", &AssetDataDto::type);
  f("data", &AssetDataDto::data);
  f("meta", &AssetDataDto::meta);
}
void AssetDto::Describe(Fields<AssetDto>& f) {
  f("id", &AssetDto::id);
  f("data", &AssetDto::data);
}

// Throws when there is no usable address, and FindAddresses puts that into the item's result. The
// data is raw JSON, so an address still has its quotes here and is parsed to lose them.
static std::string AddressOf(const std::map<std::string, AssetDto>& assets, const AssetServiceKey& key) {
  auto asset = assets.find(key.AssetId);
  if (asset != assets.end()) {
    auto& items = asset->second.data;
    auto item = std::ranges::find(items, key.ItemId, &AssetDataDto::name);
    if (item != items.end()) {
      // Null equals an empty JsonText. This has to come before the check for a quote, which would
      // report it as a wrong type.
      if (item->data == JsonText()) throw AssetNotFound("data of " + key.AssetId + "/" + key.ItemId + " is null");
      if (!item->data.Text.starts_with('"')) throw InvalidCast("The address of " + key.ToString() + " is no text.");
      return ParseJson<std::string>(item->data.Text);
    }
  }
  throw AssetNotFound("The assets service has no " + key.ToString());
}

Task<> AssetsServiceAssetProvider::FindAddresses(std::vector<Item*> items, CancellationToken token) {
  std::vector<std::string> ids;
  for (auto* item : items) ids.push_back(item->Key.AssetId);
  std::map<std::string, AssetDto> assets;
  try {
    for (auto& asset : co_await _assetsService->GetAssetsAsync(ids, _options, token)) {
      if (!assets.emplace(asset.id, asset).second) throw Error("The assets service gave " + asset.id + " twice.");
    }
  } catch (...) {
    // Without a catalogue none of the items asked for has an address, so they share the failure.
    // Items read from the cache aren't among them.
    for (auto* item : items) item->Result.Fail(std::current_exception());
    co_return;
  }
  for (auto* item : items) {
    try {
      item->LoaderKey = item->Key.GetDownloadingKey(AddressOf(assets, item->Key), _instanceKey).ToString();
    } catch (const Error&) {
      item->Result.Fail(std::current_exception());
    }
  }
}

Task<AssetResults> AssetsServiceAssetProvider::Handle(Keys keys, CancellationToken token, Forward forward) {
  std::vector<Item> items;
  for (auto& text : keys) {
    auto key = AssetServiceKey::FromString(text);
    items.push_back({key, AssetResult(key.ToString()), ""});
  }
  // Points into items, which mustn't grow from here on.
  std::vector<Item*> asked;
  for (auto& item : items) {
    if (item.Key.ReadFromCache) {
      item.LoaderKey = item.Key.GetKeyInCache(_instanceKey).ToString();
    } else {
      asked.push_back(&item);
    }
  }
  if (!asked.empty()) co_await FindAddresses(asked, token);

  Keys loaderKeys;
  for (auto& item : items) {
    if (!item.LoaderKey.empty()) loaderKeys.push_back(item.LoaderKey);
  }
  auto answers = co_await forward(loaderKeys);
  for (auto& item : items) {
    // An item that failed has no loader key, matches no answer and keeps its failure. Items with
    // the same loader key both take the first match.
    auto answer = std::ranges::find(answers, item.LoaderKey, &AssetResult::Key);
    if (answer != answers.end()) item.Result.TakeFrom(*answer);
  }
  AssetResults results;
  for (auto& item : items) results.push_back(std::move(item.Result));
  co_return results;
}

Task<AssetResults> AssetsServiceAssetProvider::Load(Keys keys, AssetForm form, CancellationToken token) {
  return Handle(std::move(keys), token,
                [=, loader = _assetLoader](Keys files) { return loader->Load(std::move(files), form, token); });
}
Task<AssetResults> AssetsServiceAssetProvider::CheckDownloaded(Keys keys, CancellationToken token) {
  return Handle(std::move(keys), token,
                [=, loader = _assetLoader](Keys files) { return loader->CheckDownloaded(std::move(files), token); });
}
Task<AssetResults> AssetsServiceAssetProvider::Download(Keys keys, CancellationToken token, Progress) {
  return Handle(std::move(keys), token,
                [=, loader = _assetLoader](Keys files) { return loader->Download(std::move(files), token, nullptr); });
}

bool AssetsServiceAssetProvider::Unload(const Keys& keys) {
  Keys files;
  // The key in the cache needs no address, so unloading doesn't ask the service.
  for (auto& key : keys) files.push_back(AssetServiceKey::FromString(key).GetKeyInCache(_instanceKey).ToString());
  return _assetLoader->Unload(files);
}

}  // namespace Assets
