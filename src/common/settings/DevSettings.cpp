/*
 * Names the JSON fields of the build record and keeps the texts of tool settings in the device's
 * preferences, where a later provider can find them.
 */
#include "common/settings/DevSettings.h"

#include "engine/device/Preferences.h"

namespace Common {

void BuildInfo::Describe(Fields<BuildInfo>& f) {
  f("branchName", &BuildInfo::BranchName);
  f("buildJobName", &BuildInfo::BuildJobName);
  f("buildNumber", &BuildInfo::BuildNumber);
}

std::optional<std::string> DevSettingsProvider::Read(const std::string& key) {
  return Engine::Preferences::Current().Get(key);
}

void DevSettingsProvider::Write(const std::string& key, std::string text) {
  auto& preferences = Engine::Preferences::Current();
  preferences.Set(key, std::move(text));
  preferences.TrySave();
}

// Monitors handed out earlier live on but hear nothing more: the next StoreData under the key
// makes a new provider.
bool DevSettingsProvider::RemoveData(const std::string& key) {
  _monitorProviders.erase(key);
  auto& preferences = Engine::Preferences::Current();
  if (!preferences.Has(key)) return false;
  preferences.Remove(key);
  preferences.TrySave();
  return true;
}

}  // namespace Common
