/*
 * Makes sure that the file of a key is on the device and, for a load, has the cache read it.
 * DownloadOne does the work for both: it waits for its address to be free, asks the cache for the
 * file and downloads it if there is none. What goes wrong there ends in the result of that key, so
 * the other keys of the call go on. The set of busy addresses is shared by all calls on this
 * provider.
 */
#include "assets/manager/AssetLoaderAssetProvider.h"

#include "base/Guid.h"
#include "base/Utf8.h"
#include "base/WhenAll.h"

namespace Assets {

AssetLoaderKey AssetLoaderAssetProvider::Parse(const std::string& key) {
  if (IsBlank(key)) throw ArgumentError("Argument is null or whitespace", "key");
  return AssetLoaderKey::FromString(key);
}

Task<AssetResult> AssetLoaderAssetProvider::DownloadOne(std::string key, CancellationToken token, Progress progress) {
  // Outside the try block: a malformed key throws to the caller instead of becoming a failed
  // result.
  auto loaderKey = Parse(key);
  AssetResult result(key);
  try {
    co_await WaitUntil([&] { return !_processingKeys.contains(loaderKey.Url); }, token);
    // No await may come between the check and this insert, or two calls could take the same
    // address.
    _processingKeys.insert(loaderKey.Url);
    struct Leave {
      std::set<std::string>& Keys;
      const std::string& Url;
      // Frees the address on success, failure and cancellation alike; if it stayed in the set,
      // later calls for it would wait until they are cancelled.
      ~Leave() { Keys.erase(Url); }
    } leave{_processingKeys, loaderKey.Url};

    // Asked after the wait, so that a file fetched by the call before is found.
    if (auto path = _assetCache->TryGetPathToAsset(loaderKey)) {
      result.PathOnDisk = *path;
    } else {
      if (loaderKey.IgnoreHash) throw AssetNotFound("The asset is not on the device: " + loaderKey.ToString());
      if (progress) progress({loaderKey.Url});
      result.PathOnDisk = co_await _downloadManager->LoadAsset(
          {loaderKey.Url, loaderKey.Priority, _assetCache->GeneratePathToFile(loaderKey)}, token);
      // Recorded after the download has succeeded, so a failed one leaves the file map as it was.
      _assetCache->UpdateAssetInfo(loaderKey, result.PathOnDisk);
      result.IsAssetJustDownloaded = true;
    }
    result.Complete();
  } catch (const OperationCanceled&) {
    result.Cancel();
  } catch (...) {
    result.Fail(std::current_exception());
  }
  co_return result;
}

Task<AssetResult> AssetLoaderAssetProvider::LoadOne(std::string key, AssetForm form, CancellationToken token) {
  auto result = co_await DownloadOne(key, std::move(token), nullptr);
  if (result.Status == AssetStatus::Completed) {
    // The flag makes the cache drop what it had loaded from the earlier file at this path.
    result.Asset = co_await _assetCache->LoadAsset(Parse(key), form, result.IsAssetJustDownloaded);
  }
  co_return result;
}

/// A call has one name; each of its files tells once that it has begun.
static IAssetProvider::Progress OfCall(const IAssetProvider::Progress& progress) {
  // Without a listener it stays empty, which DownloadOne tests before calling.
  if (!progress) return nullptr;
  return [progress, name = NewGuid()](const AssetDownloadingInfo&) { progress({name, 0, 0}); };
}

Task<AssetResults> AssetLoaderAssetProvider::Download(Keys keys, CancellationToken token, Progress progress) {
  std::vector<Task<AssetResult>> downloads;
  auto ofCall = OfCall(progress);
  for (auto& key : keys) downloads.push_back(DownloadOne(key, token, ofCall));
  return WhenAll(std::move(downloads));
}

Task<AssetResults> AssetLoaderAssetProvider::Load(Keys keys, AssetForm form, CancellationToken token) {
  std::vector<Task<AssetResult>> loads;
  for (auto& key : keys) loads.push_back(LoadOne(key, form, token));
  return WhenAll(std::move(loads));
}

Task<AssetResults> AssetLoaderAssetProvider::CheckDownloaded(Keys keys, CancellationToken) {
  AssetResults results;
  for (auto& key : keys) {
    auto& result = results.emplace_back(key);
    // A key without its file keeps the status that a new result starts with; nothing is
    // downloaded.
    if (_assetCache->TryGetPathToAsset(Parse(key))) result.Complete();
  }
  co_return results;
}

bool AssetLoaderAssetProvider::Unload(const Keys& keys) {
  bool any = keys.empty();
  // The operator doesn't stop early, so each key is unloaded even after one was found. An empty
  // list counts as success.
  for (auto& key : keys) any |= _assetCache->UnloadAsset(Parse(key));
  return any;
}

Task<> AssetLoaderAssetProvider::ProcessUpdate(CancellationToken) {
  _assetCache->UpdateCache();
  co_return;
}

}  // namespace Assets
