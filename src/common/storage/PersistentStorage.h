#pragma once
#include <map>
#include <optional>
#include <string>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/Object.h"

namespace Common {

/// Keeps records of any kind by key, from run to run. One writer at a time for each key.
class IPersistentStorage {
 public:
  virtual ~IPersistentStorage() = default;
  virtual void Write(const std::string& key, const std::string& text) = 0;
  virtual std::optional<std::string> Read(const std::string& key) = 0;
  /// Whether there was something.
  virtual bool RemoveData(const std::string& key) = 0;
  /// Keeps a damaged value, unchanged, where the key no longer finds it. Returns that place, for the log.
  virtual std::string MoveAside(const std::string& key);

  template <class T>
  void StoreData(const std::string& key, const T& data) {
    Write(key, ToJson(data));
  }
  /// None when there is nothing; fails with JsonError when it is damaged.
  template <class T>
  std::optional<T> RestoreData(const std::string& key) {
    auto text = Read(key);
    return text ? std::optional<T>(ParseJson<T>(*text)) : std::nullopt;
  }
};

/// A file for each key, named after it. What would lead out of the folder is escaped.
class FilePersistentStorage : public Object, public IPersistentStorage {
 public:
  explicit FilePersistentStorage(std::string folder) : _folder(std::move(folder)) {}
  void Write(const std::string& key, const std::string& text) override;
  std::optional<std::string> Read(const std::string& key) override;
  bool RemoveData(const std::string& key) override;
  std::string MoveAside(const std::string& key) override;

 protected:
  std::string FileOf(const std::string& key) const;

 private:
  std::string _folder;
};

/// Holds what can be fetched again. A value that can't be read counts as missing; a change that the disk doesn't take
/// holds for this run. Main thread only.
class CacheStorage : public FilePersistentStorage {
 public:
  using FilePersistentStorage::FilePersistentStorage;
  void Write(const std::string& key, const std::string& text) override;
  std::optional<std::string> Read(const std::string& key) override;
  bool RemoveData(const std::string& key) override;

 private:
  void Keep(const std::string& key, std::optional<std::string> text);

  std::map<std::string, std::optional<std::string>> _unwritten;  // none: it was removed
};

}  // namespace Common
