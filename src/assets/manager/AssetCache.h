#pragma once
#include <set>

#include "assets/manager/AssetKeys.h"
#include "assets/manager/AssetProvider.h"
#include "assets/manager/KeyFileMap.h"
#include "base/SharedTask.h"

namespace Assets {

/// Says where the file of a key is kept.
struct IAssetLoaderPathFormatter {
  virtual ~IAssetLoaderPathFormatter() = default;
  virtual std::string GetPath(const AssetLoaderKey& key) = 0;
};

/// Keeps each asset as a file in one folder, named by its key. No key leads out of the folder.
class AssetLoaderDefaultPathFormatter : public IAssetLoaderPathFormatter {
 public:
  explicit AssetLoaderDefaultPathFormatter(std::string dataPath) : _dataPath(std::move(dataPath)) {}
  std::string GetPath(const AssetLoaderKey& key) override;

 private:
  std::string _dataPath;
};

/// The downloaded files, and what was loaded from them: one thing for each file, as long as some key uses it.
class AssetCache : public Object {
 public:
  AssetCache(Ref<KeyFileMap> fileMap, Ref<IAssetLoaderPathFormatter> pathFormatter)
      : _fileMap(std::move(fileMap)), _pathFormatter(std::move(pathFormatter)) {}

  /// The key's file when it is there in the wanted version. A file that nobody knows at the key's place is taken over.
  std::optional<std::string> TryGetPathToAsset(const AssetLoaderKey& loaderKey);
  std::string GeneratePathToFile(const AssetLoaderKey& loaderKey) { return _pathFormatter->GetPath(loaderKey); }
  void UpdateAssetInfo(const AssetLoaderKey& loaderKey, const std::string& filePath);

  /// None without a file. A file that was just downloaded takes the place of what was loaded before.
  Task<Ref<void>> LoadAsset(AssetLoaderKey loaderKey, AssetForm form, bool isAssetJustDownloaded);
  /// False when the key had nothing loaded.
  bool UnloadAsset(const AssetLoaderKey& loaderKey);

  bool CheckUpdateAvailable() const { return _fileMap->CheckCleanupFiles(); }
  void UpdateCache() { _fileMap->CleanupFiles(); }

 private:
  struct Loaded {
    AssetForm Form;
    SharedTask<Ref<void>> Asset;
    std::set<std::string> Keys;
    int Read;  // its number among all reads
  };
  Ref<KeyFileMap> _fileMap;
  Ref<IAssetLoaderPathFormatter> _pathFormatter;
  std::map<std::string, Loaded> _loaded;  // by path
  int _reads = 0;
};

}  // namespace Assets
