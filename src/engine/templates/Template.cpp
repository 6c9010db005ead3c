/*
 * Loads templates with all they use and copies them into the scene. LoadAsync reads the text,
 * loads the atlases named in it, then the files it refers to and their atlases, and only then
 * builds the final tree; without a text it builds a grey box. The finished template holds these
 * assets, while the loader itself keeps only a weak reference to the template.
 */
#include "engine/templates/Template.h"

#include <set>

#include "base/Log.h"
#include "base/WhenAll.h"
#include "engine/templates/GreyBox.h"
#include "engine/templates/TemplateSources.h"
#include "engine/templates/TreeCopy.h"
#include "engine/templates/TreeFile.h"

namespace Engine {

Node& Template::MakeUnder(Node& parent, Container* container, Start start) const {
  auto made = TreeCopy::Of(*_top, container);
  // Has to come before Adopt, which under an active parent would create the components at once.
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
    // Goes back from the bracket to the nearest delimiter, which has to be a quote with something
    // after it. "Common_Cards[heart]" gives Common_Cards, while the bracket in "size": [800, 600]
    // follows a space and is skipped.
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

static Task<std::vector<Ref<void>>> LoadAtlases(ITemplateSource& source, const std::vector<std::string>& keys) {
  std::vector<Task<Ref<void>>> loads;
  for (auto& key : keys) loads.push_back(source.LoadAtlasAsync(key));
  return WhenAll(std::move(loads));
}

// What a template needs is loaded together. One after the other, each would cost a frame, and large windows use dozens.
Task<Ref<Template>> Templates::LoadAsync(std::string key, const ComponentType* component) {
  // Weak, so a template that nobody holds any more is loaded anew.
  if (auto held = _loaded[key].lock()) co_return held;
  auto text = co_await _source->ReadAsync(key);
  if (!text && !component) throw InvalidOperation("There is no template \"" + key + "\".");
  std::vector<Ref<const void>> assets;
  auto atlases = co_await LoadAtlases(*_source, text ? AtlasesIn(*text) : GreyBoxAtlases());
  assets.assign(atlases.begin(), atlases.end());
  Ref<Node> top;
  if (text) {
    std::vector<WantedFile> wanted;
    // This first reading is there to collect the wanted files; its tree is replaced below if there
    // are any.
    top = ReadFile(key, *text, &wanted);
    std::vector<Task<std::optional<std::string>>> reads;
    for (auto& file : wanted) reads.push_back(_source->ReadAsync(file.Key));
    auto contents = co_await WhenAll(std::move(reads));
    // A set, so an atlas that several files use is asked for once.
    std::set<std::string> needed;
    for (size_t i = 0; i < wanted.size(); ++i) {
      if (!contents[i])
        throw InvalidOperation("Template \"" + key + "\" uses \"" + wanted[i].Key + "\", which is missing.");
      for (auto& atlas : AtlasesIn(*contents[i])) needed.insert(atlas);
    }
    atlases = co_await LoadAtlases(*_source, {needed.begin(), needed.end()});
    assets.insert(assets.end(), atlases.begin(), atlases.end());
    for (size_t i = 0; i < wanted.size(); ++i) assets.push_back(wanted[i].Add(wanted[i].Key, *contents[i]));
    // Read again now that Add has made the files known, so that references to them can be
    // resolved.
    if (!wanted.empty()) top = ReadFile(key, *text, nullptr);
  } else {
    GetLogger("GreyBox")->Warning(key);
    top = MakeGreyBox(key, *component);
  }
  // Another call may have finished during the waits above. Its template wins, so that both callers
  // share one tree.
  if (auto held = _loaded[key].lock()) co_return held;  // two asked at the same time
  auto made = std::make_shared<Template>(key, std::move(top));
  made->Assets = std::move(assets);
  _loaded[key] = made;
  co_return made;
}

}  // namespace Engine
