#pragma once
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
class IDataProvider {
 public:
  virtual ~IDataProvider() = default;
  virtual std::string GetText(const std::string& key) = 0;  ///< empty where there is none
  /// Has written when it returns. An empty text removes the value.
  virtual void SetText(const std::string& key, std::string text) = 0;
  /// Writes on a worker; ends when this text or a newer one is written.
  virtual Task<> SetTextAsync(std::string key, std::string text) = 0;

  /// None when nothing usable is stored; what can't be read is logged.
  template <class T>
  std::optional<T> Get(const std::string& key) {
    std::string text = GetText(key);
    if (text.empty()) return std::nullopt;
    try {
      return ParseJson<T>(text);
    } catch (const JsonError& error) {
      LogUnreadable(key, ShortName(TypeName<T>), error);
      return std::nullopt;
    }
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

 private:
  static void LogUnreadable(const std::string& key, std::string_view type, const JsonError& error);
};

}  // namespace Common
