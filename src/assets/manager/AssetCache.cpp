/*
 * Finds the file of a key and loads it once for all keys that share it. The file map says whether
 * a known key has its file in the wanted version; an unknown key is tried at the path the
 * formatter gives. Loads are kept by path as shared tasks, so a second caller joins a read that is
 * still running. Each entry lists the keys that use it and goes when the last one is unloaded.
 */
#include "assets/manager/AssetCache.h"

#include <filesystem>

#include "base/Files.h"
#include "base/Workers.h"
#include "engine/content/AssetData.h"
#include "engine/content/Bundle.h"

namespace Assets {
namespace fs = std::filesystem;

std::string AssetLoaderDefaultPathFormatter::GetPath(const AssetLoaderKey& key) {
  fs::path name = fs::path(key.Key).lexically_normal();
  // "icons/a.png" passes. An empty key, "/a", "a/" and "../a" do not, and neither does
  // "b/../../a", which is "../a" once normalized.
  bool staysInside = name.is_relative() && name.has_filename() && *name.begin() != ".." && *name.begin() != ".";
  if (!staysInside) {  // a file of its own, named by all of it
    std::string safe;
    for (unsigned char c : key.Key) {
      char bytes[4];
      // "../a" becomes "%2e%2e%2fa". Three characters and the closing zero just fill the four
      // bytes.
      std::snprintf(bytes, sizeof bytes, std::isalnum(c) ? "%c" : "%%%02x", c);
      safe += bytes;
    }
    name = "_" + safe;
  }
  return fs::path(_dataPath) / name;
}

std::optional<std::string> AssetCache::TryGetPathToAsset(const AssetLoaderKey& loaderKey) {
  if (auto path = _fileMap->TryGet(loaderKey.Key)) {
    bool fits = loaderKey.IgnoreHash || _fileMap->Validate(loaderKey.Key, loaderKey.Hash, loaderKey.Url);
    return fits ? path : std::nullopt;
  }
  auto path = GeneratePathToFile(loaderKey);
  if (_fileMap->AddOrUpdate(loaderKey.Key, path, loaderKey.Hash, loaderKey.Url)) return path;
  return std::nullopt;
}

void AssetCache::UpdateAssetInfo(const AssetLoaderKey& loaderKey, const std::string& filePath) {
  _fileMap->AddOrUpdate(loaderKey.Key, filePath, loaderKey.Hash, loaderKey.Url);
}

static Task<Ref<void>> ReadFile(std::string path, AssetForm form) {
  if (form == AssetForm::Bundle) {
    auto bundle = co_await RunOnWorker([&] { return Engine::Bundle::Open(path); });
    co_return bundle;
  }
  auto picture = co_await RunOnWorker([&] {
    auto bytes = Files::Read(path).value_or("");
    return Engine::DecodePicture({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
  });
  co_return picture;
}

Task<Ref<void>> AssetCache::LoadAsset(AssetLoaderKey loaderKey, AssetForm form, bool isAssetJustDownloaded) {
  auto path = TryGetPathToAsset(loaderKey);
  if (!path) co_return nullptr;
  // Calls that still await the older read hold their own copy of its task.
  if (isAssetJustDownloaded) _loaded.erase(*path);
  auto known = _loaded.find(*path);
  if (known == _loaded.end() || known->second.Form != form) {
    // The same file in another form is read again, but the keys that used it stay its users.
    std::set<std::string> keys = known == _loaded.end() ? std::set<std::string>() : known->second.Keys;
    known = _loaded.insert_or_assign(*path, Loaded{form, ReadFile(*path, form), std::move(keys), ++_reads}).first;
  }
  known->second.Keys.insert(loaderKey.Key);
  // Task and number are copied, because the entry may be replaced or erased during the wait and
  // the iterator with it.
  auto loading = known->second.Asset;
  int read = known->second.Read;
  std::exception_ptr failure;
  Ref<void> asset;
  try {
    asset = co_await loading;
  } catch (...) {
    // Held back until the entry is removed; otherwise later loads would get the same failed task
    // again.
    failure = std::current_exception();
  }
  if (!asset) {  // the next load looks at the file anew, unless a newer one has
    known = _loaded.find(*path);
    // If read 5 fails after a new download has started read 6, the numbers differ and the entry of
    // read 6 stays.
    if (known != _loaded.end() && known->second.Read == read) _loaded.erase(known);
  }
  if (failure) std::rethrow_exception(failure);
  co_return asset;
}

bool AssetCache::UnloadAsset(const AssetLoaderKey& loaderKey) {
  auto path = TryGetPathToAsset(loaderKey);
  auto known = path ? _loaded.find(*path) : _loaded.end();
  if (known == _loaded.end() || !known->second.Keys.erase(loaderKey.Key)) return false;
  // Callers that still hold the asset keep it alive; the cache just lets go of its own share.
  if (known->second.Keys.empty()) _loaded.erase(known);
  return true;
}

}  // namespace Assets
