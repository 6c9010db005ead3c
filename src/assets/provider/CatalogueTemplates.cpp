/*
 * Reads template files and atlases from the catalogue.
 */
#include "assets/provider/CatalogueTemplates.h"

#include "engine/graphics/Sprite.h"

namespace Common {

Task<std::optional<std::string>> CatalogueTemplates::ReadAsync(std::string key) {
  // An unknown key is an answer here, not an error.
  if (!_content->Has(key)) co_return std::nullopt;
  auto file = co_await _content->Load<Engine::FileData>(std::move(key));
  co_return std::string(file->Text);
}

Task<Ref<void>> CatalogueTemplates::LoadAtlasAsync(std::string key) {
  auto loading = _content->Load<Engine::ImageData>(key);
  auto atlas = co_await loading;
  Engine::Sprites::Add(std::move(key), atlas);
  // The caller gets the loading handle itself, and the atlas stays in use as long as that is held.
  co_return std::make_shared<Engine::AssetHandle<Engine::ImageData>>(std::move(loading));
}

}  // namespace Common
