#pragma once
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Small values by name. They live in one file that is always whole. Any thread.
class Preferences {
 public:
  /// The game's own, in its persistent folder.
  static Preferences& Current();
  /// A damaged file counts as an empty one; it is kept beside as "name.damaged". A file that can't be read
  /// counts as empty too, and is never replaced.
  explicit Preferences(std::filesystem::path file);

  std::optional<std::string> Get(std::string_view key) const;
  int GetInt(std::string_view key, int otherwise = 0) const;
  bool Has(std::string_view key) const { return Get(key).has_value(); }
  void Set(std::string_view key, std::string value);
  void SetInt(std::string_view key, int value) { Set(key, std::to_string(value)); }
  void Remove(std::string_view key);
  void Clear();
  /// What isn't saved is gone after a crash. Throws when it can't be written; the former file then still stands.
  void Save();
  /// A failure is only logged: the values still hold until the game ends.
  void TrySave();

 private:
  void Load();

  const std::filesystem::path _file;
  mutable std::mutex _lock;
  std::mutex _saving;
  std::map<std::string, std::string, std::less<>> _values;
  bool _changed = false;
  std::exception_ptr _unread;  // why the file must stay as it is
};

}  // namespace Engine
