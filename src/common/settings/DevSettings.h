#pragma once
#include "base/Fields.h"
#include "common/options/Options.h"

namespace Common {

/// Which build this is. The build writes it into content/configurations/DevSettingsAsset.json.
struct BuildInfo {
  std::string BranchName, BuildJobName;
  std::int32_t BuildNumber = 0;
  static void Describe(Fields<BuildInfo>& f);
};

/// Settings of developers' tools: described records that are kept on the device under a key, and watched.
class DevSettingsProvider : public Object {
 public:
  explicit DevSettingsProvider(BuildInfo buildInfo = {}) { SetEntry(kBuildInfo, std::move(buildInfo)); }

  Ref<IOptionsMonitor<BuildInfo>> BuildInfoMonitor() { return Find<BuildInfo>(kBuildInfo)->Monitor; }

  template <class T>
  void StoreData(const std::string& key, const T& data) {
    if (auto* known = Find<T>(key)) {
      known->Provider->ChangeValue(data);
    } else {
      SetEntry(key, data);
    }
    Write(key, ToJson(data));
  }
  /// The monitor of what is stored under the key, if there is anything.
  template <class T>
  Ref<IOptionsMonitor<T>> RestoreData(const std::string& key) {
    if (auto* known = Find<T>(key)) return known->Monitor;
    auto text = Read(key);
    return text ? SetEntry(key, ParseJson<T>(*text)).Monitor : nullptr;
  }
  /// The same; where nothing is stored a new T is.
  template <class T>
  Ref<IOptionsMonitor<T>> GetOrDefault(const std::string& key) {
    auto found = RestoreData<T>(key);
    if (found) return found;
    StoreData(key, T());
    return Find<T>(key)->Monitor;
  }
  /// Whether something was stored there.
  bool RemoveData(const std::string& key);

 private:
  static constexpr auto kBuildInfo = "BuildInfo";
  template <class T>
  struct Entry {
    Ref<OptionsProvider<T>> Provider;
    Ref<IOptionsMonitor<T>> Monitor;
  };
  struct AnyEntry {
    const TypeKey* Type = nullptr;
    Ref<void> Value;
  };
  template <class T>
  Entry<T>* Find(const std::string& key) {
    auto found = _monitorProviders.find(key);
    return found != _monitorProviders.end() && found->second.Type == &KeyOf<T>
               ? static_cast<Entry<T>*>(found->second.Value.get())
               : nullptr;
  }
  template <class T>
  Entry<T>& SetEntry(const std::string& key, T value) {
    auto provider = std::make_shared<OptionsProvider<T>>(std::move(value));
    auto entry = std::make_shared<Entry<T>>(
        provider, std::make_shared<OptionsMonitor<T>>(OptionsSteps<T>{.Providers = {provider}}));
    _monitorProviders[key] = {&KeyOf<T>, entry};
    return *entry;
  }
  static std::optional<std::string> Read(const std::string& key);
  static void Write(const std::string& key, std::string text);

  std::unordered_map<std::string, AnyEntry> _monitorProviders;
};

}  // namespace Common
