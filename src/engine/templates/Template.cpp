#include "engine/templates/Template.h"

#include "base/Files.h"
#include "engine/templates/TreeCopy.h"
#include "engine/templates/TreeFile.h"

namespace Engine {

Node& Template::MakeUnder(Node& parent, Container* container, Start start) const {
  auto made = TreeCopy::Of(*_top, container);
  if (start == Start::Inactive) made->SetActive(false);
  auto& node = *made;
  parent.Adopt(std::move(made));
  return node;
}

Task<std::optional<std::string>> TemplateFolder::ReadAsync(std::string key) {
  co_return Files::Read(_folder + "/" + key + ".json");
}
Task<Ref<void>> TemplateFolder::LoadAtlasAsync(std::string) { co_return nullptr; }

// The atlases of all keys like "Common_Cards[heart]" in a template's text.
static std::vector<std::string> AtlasesIn(std::string_view text) {
  std::vector<std::string> found;
  for (size_t open = text.find('['); open != text.npos; open = text.find('[', open + 1)) {
    size_t quote = text.substr(0, open).find_last_of("\" \n\t:,[{");
    if (quote == text.npos || text[quote] != '"' || quote + 1 == open) continue;
    std::string atlas(text.substr(quote + 1, open - quote - 1));
    if (std::ranges::find(found, atlas) == found.end()) found.push_back(std::move(atlas));
  }
  return found;
}

Task<Ref<Template>> Templates::LoadAsync(std::string key, const ComponentType*) {
  if (auto held = _loaded[key].lock()) co_return held;
  auto text = co_await _source->ReadAsync(key);
  std::vector<Ref<void>> assets;
  for (auto& atlas : AtlasesIn(text.value_or(""))) assets.push_back(co_await _source->LoadAtlasAsync(atlas));
  if (auto held = _loaded[key].lock()) co_return held;  // two asked at the same time
  if (!text) throw InvalidOperation("There is no template \"" + key + "\".");
  Ref<Template> made;
  try {
    made = std::make_shared<Template>(key, ReadTree(*text));
  } catch (JsonError& error) {
    throw JsonError("Template \"" + key + "\": " + error.what());
  }
  made->Assets = std::move(assets);
  _loaded[key] = made;
  co_return made;
}

}  // namespace Engine
