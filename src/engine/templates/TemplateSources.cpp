/*
 * Supplies template texts and atlases from a plain folder or from the bundles. The bundle source
 * registers an atlas with Sprites and waits for its pictures; a damaged one is logged and replaced
 * by null, so that loading goes on.
 */
#include "engine/templates/TemplateSources.h"

#include "base/Files.h"
#include "base/Log.h"
#include "engine/content/BundleFormat.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/ComingPictures.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

Task<std::optional<std::string>> TemplateFolder::ReadAsync(std::string key) {
  co_return Files::Read(_folder + "/" + key + ".json");
}
Task<Ref<void>> TemplateFolder::LoadAtlasAsync(std::string) { co_return nullptr; }

Task<std::optional<std::string>> ContentTemplates::ReadAsync(std::string key) {
  if (!_content->Has(key)) co_return std::nullopt;
  auto file = co_await _content->Load<FileData>(key);
  co_return std::string(file->Text);
}

Task<Ref<void>> ContentTemplates::LoadAtlasAsync(std::string key) {
  if (!_content->Has(key)) co_return nullptr;
  // Shared because it is also the result: whoever holds it keeps the image loaded.
  auto use = std::make_shared<AssetHandle<ImageData>>(_content->Load<ImageData>(key));
  try {
    auto atlas = co_await *use;
    Sprites::Add(key, atlas);
    co_await ComingPictures::Arrival(atlas);
  } catch (const DamagedAsset&) {  // its words and buttons are worth more than no window
    GetLogger<ContentTemplates>()->Error("Windows are shown without the pictures of " + key, std::current_exception());
    // Replaces the entry that may have been added above before the pictures turned out to be
    // damaged.
    Sprites::Add(key, nullptr);
    co_return nullptr;
  }
  co_return use;
}

}  // namespace Engine
