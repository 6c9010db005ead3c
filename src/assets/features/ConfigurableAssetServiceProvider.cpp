/*
 * Rewrites asset keys for the selected language and names the files of downloaded bundles.
 */
#include "assets/features/ConfigurableAssetServiceProvider.h"

#include "engine/content/BundleFormat.h"
#include "engine/localization/StringTables.h"

namespace Common::AssetService {

auto ConfigurableAssetServiceProvider::InLanguage(Keys keys) const -> Keys {
  auto& language = Engine::StringTables::Current().SelectedLocale();
  // Without a selected language, or with the default one, the keys go to the manager's main
  // instance unchanged.
  if (language.empty() || language == _defaultLanguage) return keys;
  for (auto& text : keys) {
    auto key = Assets::AssetServiceKey::FromString(text);
    key.InstanceId = language;
    text = key.ToString();
  }
  return keys;
}

std::string CdnUrlPathFormatter::GetPath(const Assets::AssetLoaderKey& key) {
  // The hashes are written as decimal numbers, so no slash or dot of a key or URL can reach the
  // path.
  auto hashOf = [](const std::string& text) { return std::to_string(Engine::HashBytes(text.data(), text.size())); };
  return _dataPath + "/" + hashOf(key.Key) + "-" + hashOf(key.Url) + ".bundle";
}

}  // namespace Common::AssetService
