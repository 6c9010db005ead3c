#pragma once
#include <future>
#include <mutex>
#include <unordered_map>

#include "base/Event.h"
#include "base/Log.h"
#include "common/encoding/Encoders.h"
#include "common/player/storage/DataProvider.h"
#include "common/player/storage/SaveTroubles.h"
#include "common/storage/PersistentStorage.h"

class Container;

namespace Common {

/// Writes the texts of a key one after the other and leaves out those that were replaced before their turn came. Texts
/// that aren't on the disk yet are written when the application goes to the background or quits.
class DataStore : public Object, public IDataProvider {
 public:
  DataStore(Ref<IPersistentStorage> device, Ref<IEncoder> encoder, Ref<SaveTroubles> troubles);
  ~DataStore() override { _troubles->RemoveStore(this); }
  std::string GetText(const std::string& key) override;
  void SetText(const std::string& key, std::string text) override;
  Task<> SetTextAsync(std::string key, std::string text) override;
  Task<> MakeAndSetAsync(std::string key, std::function<std::string()> make) override;
  std::string SetAside(const std::string& key, const std::exception_ptr& reason) override;
  std::exception_ptr FailureOf(const std::string& key) override;

  // Called when the player is deleted. Both fail with Error when a copy can't be removed.
  /// The previous and the damaged values of all keys that were used in this run.
  void RemoveCopies();
  /// The same with the values themselves.
  void RemoveAll();

 protected:
  /// The key's name on the device.
  virtual std::string NameOf(const std::string& key) const { return key; }
  virtual std::string Decode(const std::string& encoded) const { return _encoder->Decode(encoded); }
  /// Of the player's record the value before the newest is kept too, and the player hears when it has to be used.
  virtual bool IsPlayers(const std::string&) const { return false; }
  /// Whether what can't be opened stays as it is, for a later run, and nothing takes its place.
  virtual bool SparesUnreadable() const { return false; }
  ILogger& Logger() const { return *_logger; }

 private:
  using LazyText = std::shared_future<std::string>;
  struct Entry {
    // _lock guards these.
    LazyText Text;
    std::uint64_t Newest = 0;  // the number of its changes
    std::exception_ptr Failure;

    std::mutex Disk;  // over the key's files and what follows; taken before _lock
    std::uint64_t Written = 0;
    std::vector<std::string> Sources;  // the name that the text was read from, then those to fall back on
    std::string LastGood;              // encoded; only where the previous value is kept
    std::exception_ptr Unread;         // why a file of the key must stay as it is
    bool IsLoaded = false, IsFailingToWrite = false;
  };
  Entry& EntryOf(const std::string& key);
  std::vector<std::string> Keys();
  Entry& Change(const std::string& key, std::function<std::string()> make);
  void WriteNewest(const std::string& key, Entry& entry);
  void WriteLeftovers();
  void SetFailure(Entry& entry, std::exception_ptr failure);

  // The caller of these holds the entry's Disk.
  /// False when it stays in memory.
  bool TryWriteNewest(const std::string& key, Entry& entry);
  void LoadOnce(const std::string& key, Entry& entry);
  std::string ReadFirstUsable(const std::string& key, Entry& entry);
  void MoveSourceAside(Entry& entry, const std::exception_ptr& reason);
  void LeaveSourceAlone(Entry& entry, const std::exception_ptr& reason);
  void Write(const std::string& key, Entry& entry, const std::string& text);

  Ref<IPersistentStorage> _device;
  Ref<IEncoder> _encoder;
  Ref<SaveTroubles> _troubles;
  Ref<ILogger> _logger = GetLogger<DataStore>();
  std::mutex _lock;  // over the entries
  std::unordered_map<std::string, Entry> _entries;
  Subscription _paused;
};

/// The main save, in the device's own store of keys and values. Of the player's record it keeps the previous one too,
/// as "PlayerData.previous".
class SaveStore : public DataStore {
 public:
  SaveStore(Ref<IPersistentStorage> device, Ref<IEncoder> encoder,
            Ref<SaveTroubles> troubles = std::make_shared<SaveTroubles>())
      : DataStore(std::move(device), std::move(encoder), std::move(troubles)) {}

 protected:
  std::string Decode(const std::string& encoded) const override;
  bool IsPlayers(const std::string& key) const override { return key == "PlayerData"; }
  bool SparesUnreadable() const override { return true; }
};

/// A file for each key, all read at the start. A key that is no file name fails with ArgumentError when it is set.
class FileStore : public DataStore {
 public:
  FileStore(const std::string& folder, std::string extension, Ref<IEncoder> encoder,
            Ref<SaveTroubles> troubles = std::make_shared<SaveTroubles>());
  void SetText(const std::string& key, std::string text) override;
  Task<> MakeAndSetAsync(std::string key, std::function<std::string()> make) override;

 protected:
  std::string NameOf(const std::string& key) const override { return key + _extension; }

 private:
  std::string _extension;
};

/// Binds IDataProvider by DataProviderId, and SaveTroubles. The stores keep their files below this folder.
void InstallDataProviders(Container& container, std::string folder);

}  // namespace Common
