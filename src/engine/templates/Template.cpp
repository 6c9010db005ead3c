#include "engine/templates/Template.h"

#include "base/Log.h"
#include "engine/templates/GreyBox.h"
#include "engine/templates/TemplateSources.h"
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

std::vector<std::string> AtlasesIn(std::string_view text) {
  std::vector<std::string> found;
  auto add = [&](std::string_view atlas) {
    if (std::ranges::find(found, atlas) == found.end()) found.emplace_back(atlas);
  };
  for (size_t open = text.find('['); open != text.npos; open = text.find('[', open + 1)) {
    size_t quote = text.substr(0, open).find_last_of("\" \n\t:,[{");
    if (quote == text.npos || text[quote] != '"' || quote + 1 == open) continue;
    add(text.substr(quote + 1, open - quote - 1));
  }
  constexpr std::string_view kOfTexts = "\"spriteAtlas\"";
  for (size_t at = text.find(kOfTexts); at != text.npos; at = text.find(kOfTexts, at + 1)) {
    size_t quote = text.find('"', at + kOfTexts.size()), end = text.find('"', quote + 1);
    if (end != text.npos) add(text.substr(quote + 1, end - quote - 1));
  }
  return found;
}

static Ref<Node> ReadFile(const std::string& key, std::string_view text, std::vector<WantedFile>* wanted) {
  try {
    return ReadTree(text, wanted);
  } catch (JsonError& error) {
    throw JsonError("Template \"" + key + "\": " + error.what());
  }
}

Task<Ref<Template>> Templates::LoadAsync(std::string key, const ComponentType* component) {
  if (auto held = _loaded[key].lock()) co_return held;
  auto text = co_await _source->ReadAsync(key);
  if (!text && !component) throw InvalidOperation("There is no template \"" + key + "\".");
  std::vector<Ref<const void>> assets;
  for (auto& atlas : text ? AtlasesIn(*text) : GreyBoxAtlases()) {
    assets.push_back(co_await _source->LoadAtlasAsync(atlas));
  }
  Ref<Node> top;
  if (text) {
    std::vector<WantedFile> wanted;
    top = ReadFile(key, *text, &wanted);
    for (auto& file : wanted) {
      auto content = co_await _source->ReadAsync(file.Key);
      if (!content) throw InvalidOperation("Template \"" + key + "\" uses \"" + file.Key + "\", which is missing.");
      for (auto& atlas : AtlasesIn(*content)) assets.push_back(co_await _source->LoadAtlasAsync(atlas));
      assets.push_back(file.Add(file.Key, *content));
    }
    if (!wanted.empty()) top = ReadFile(key, *text, nullptr);
  } else {
    GetLogger("GreyBox")->Warning(key);
    top = MakeGreyBox(key, *component);
  }
  if (auto held = _loaded[key].lock()) co_return held;  // two asked at the same time
  auto made = std::make_shared<Template>(key, std::move(top));
  made->Assets = std::move(assets);
  _loaded[key] = made;
  co_return made;
}

}  // namespace Engine
