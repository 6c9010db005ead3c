#pragma once
#include <functional>

#include "base/Fields.h"
#include "base/Task.h"

namespace Common {

/// Which store a record goes to. Constructors take Named<IDataProvider, DataProviderId::TemporaryFile>.
enum class DataProviderId {
  DravPlist,      ///< the main save: the player's record and this device's
  SegmentConfig,  ///< configurations of the server, as readable text
  TemporaryFile,  ///< records of features; they stay, whatever the name says
  SyncService,    ///< nothing is bound to it
};

/// Records by key that outlive the program. What is set is read at once; and whenever the program stops, the last value
/// whose writing had ended is there, whole, or a newer one. An empty key has no value. Any thread.
///
/// Failures of the disk never reach callers. The store logs them and has the player told; a value that can't be written
/// stays in memory and is tried again, a file that can't be read counts as missing and is never replaced.
class IDataProvider {
 public:
  virtual ~IDataProvider() = default;
  virtual std::string GetText(const std::string& key) = 0;  ///< empty where there is none
  /// Has written when it returns. An empty text removes the value.
  virtual void SetText(const std::string& key, std::string text) = 0;
  /// Writes on a worker; ends when this text or a newer one is written.
  virtual Task<> SetTextAsync(std::string key, std::string text) = 0;
  /// The same for a text that takes long to make: `make` runs at most once, on any thread.
  virtual Task<> MakeAndSetAsync(std::string key, std::function<std::string()> make) {
    return SetTextAsync(std::move(key), make());
  }
  /// A reader that found the key's text damaged calls it. Its file is moved aside; returns the text that takes its
  /// place, which is the previous one where the store keeps one, and otherwise empty.
  virtual std::string SetAside(const std::string&, const std::exception_ptr&) { return {}; }
  /// The key's latest failure of reading or writing; none once a value has been written.
  virtual std::exception_ptr FailureOf(const std::string&) { return nullptr; }

  /// None when nothing usable is stored; a damaged value is set aside.
  template <class T>
  std::optional<T> Get(const std::string& key) {
    for (std::string text = GetText(key); !text.empty();) {
      try {
        return ParseJson<T>(text);
      } catch (const JsonError&) {
        text = SetAside(key, std::current_exception());
      }
    }
    return std::nullopt;
  }
  template <class T>
  void Set(const std::string& key, const T& value) {
    SetText(key, ToJson(value));
  }
  template <class T>
  Task<> SetAsync(const std::string& key, const T& value) {
    return SetTextAsync(key, ToJson(value));
  }
  void Remove(const std::string& key) { SetText(key, ""); }
};

}  // namespace Common
