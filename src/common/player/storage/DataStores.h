#pragma once
#include <mutex>
#include <unordered_map>

#include "common/encoding/Encoders.h"
#include "common/player/storage/DataProvider.h"
#include "common/storage/PersistentStorage.h"

class Container;

namespace Common {

/// Writes the texts of a key one after the other and leaves out those that were replaced before their turn came.
class DataStore : public Object, public IDataProvider {
 public:
  explicit DataStore(Ref<IEncoder> encoder) : _encoder(std::move(encoder)) {}
  std::string GetText(const std::string& key) override;
  void SetText(const std::string& key, std::string text) override;
  Task<> SetTextAsync(std::string key, std::string text) override;

 protected:
  /// Replaces the whole value, or removes it when it is empty. Never called twice at once for one key.
  virtual void Write(const std::string& key, const std::string& encoded) = 0;
  /// For keys that nobody has set or loaded.
  virtual std::string Read(const std::string&) { return {}; }
  void Load(const std::string& key, const std::string& encoded);

 private:
  struct Entry {
    std::string Text;
    std::uint64_t Newest = 0, Written = 0;  // numbers of its changes
    std::mutex Writing;                     // taken before _lock
  };
  Entry& Change(const std::string& key, std::string text);
  void WriteNewest(const std::string& key, Entry& entry);

  Ref<IEncoder> _encoder;
  std::mutex _lock;  // over the entries
  std::unordered_map<std::string, Entry> _entries;
};

/// The main save, in the device's own store of keys and values.
class SaveStore : public DataStore {
 public:
  SaveStore(Ref<IPersistentStorage> device, Ref<IEncoder> encoder)
      : DataStore(std::move(encoder)), _device(std::move(device)) {}

 protected:
  void Write(const std::string& key, const std::string& encoded) override;
  std::string Read(const std::string& key) override;

 private:
  Ref<IPersistentStorage> _device;
};

/// A file for each key, all read at the start. A key that is no file name fails with ArgumentError.
class FileStore : public DataStore {
 public:
  FileStore(std::string folder, std::string extension, Ref<IEncoder> encoder);

 protected:
  void Write(const std::string& key, const std::string& encoded) override;

 private:
  std::string _folder, _extension;
};

/// Binds IDataProvider by DataProviderId. The stores keep their files below this folder.
void InstallDataProviders(Container& container, std::string folder);

}  // namespace Common
