#pragma once
#include <filesystem>

#include "base/WallClock.h"
#include "common/storage/EntityStore.h"

namespace Assets {

/// A file on the device and the key that it belongs to.
struct KeyFileMapEntry {
  std::string Id;                ///< AssetLoaderKey::Key
  std::string Integrity, Value;  ///< its hash; the whole path of the file when it was stored
  std::int64_t AccessTime = 0;   ///< see ToTicks
  std::string DownloadSource;
  static void Describe(Fields<KeyFileMapEntry>& f);
};

/// How times are stored: tenths of a microsecond since the year 1, marked as UTC by the second highest bit.
std::int64_t ToTicks(IWallClock::Moment moment);
IWallClock::Moment FromTicks(std::int64_t ticks);

struct FileCleanupInfo {
  std::string Path;
  IWallClock::Moment LastAccessTime;  ///< by any key that has it
  std::vector<std::string> Keys = {};
};

/// Decides which files nobody needs any more.
struct ICleanupStrategy {
  virtual ~ICleanupStrategy() = default;
  virtual std::vector<std::string> GetFiles(const std::vector<FileCleanupInfo>& cleanupInfos) = 0;
};

/// Remembers from run to run which file of a folder belongs to which key. Several keys may share one; it is deleted as
/// soon as none has it. Main thread only.
class KeyFileMap : public Object {
 public:
  /// Without a strategy all files stay.
  KeyFileMap(Ref<Common::IPersistentStorage> storage, std::filesystem::path folder,
             Ref<ICleanupStrategy> cleanupStrategy)
      : _entries(std::move(storage), "cache_entry"),
        _folder(std::move(folder)),
        _cleanupStrategy(std::move(cleanupStrategy)) {}

  /// False when there is no such file.
  bool AddOrUpdate(const std::string& key, const std::string& filePath, const std::string& hash,
                   const std::string& downloadSource);
  /// Whether the key has a file of just this version.
  bool Validate(const std::string& key, const std::string& hash, const std::string& downloadSource) const;
  /// The key's file, when it is there. It counts as used.
  std::optional<std::string> TryGet(const std::string& key);
  bool CheckCleanupFiles() const { return !GetFilesToCleanup().empty(); }
  void CleanupFiles();

 private:
  /// The list may have been copied from another folder. A path that leads out of this one stands for the file of its
  /// name in it: no other file is ever read or deleted.
  std::string PathOf(const KeyFileMapEntry& entry) const;
  std::vector<std::string> GetFilesToCleanup() const;
  void DeleteUnused(const std::string& path);

  Common::EntityStore<KeyFileMapEntry> _entries;
  const std::filesystem::path _folder;
  Ref<ICleanupStrategy> _cleanupStrategy;
};

}  // namespace Assets
