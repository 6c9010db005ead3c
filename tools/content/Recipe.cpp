#include "Recipe.h"

#include <sstream>

#include "Files.h"
#include "base/Json.h"

static Recipe Read(JsonReader& in) {
  Recipe value;
  switch (in.Kind()) {
    case JsonKind::Object:
      value.Is = Recipe::Object;
      in.Members([&](JsonReader& member, std::string_view name) { value.Fields.emplace(name, Read(member)); });
      break;
    case JsonKind::List:
      value.Is = Recipe::List;
      in.Elements([&](JsonReader& item) { value.Items.push_back(Read(item)); });
      break;
    case JsonKind::Text:
      value.Is = Recipe::Text;
      value.Words = in.Text();
      break;
    default: value.Value = in.Number();
  }
  return value;
}

Recipe ReadRecipeBook(const std::filesystem::path& folder) {
  Recipe book{Recipe::Object};
  for (auto& file : FilesIn(folder, ".json")) {
    InFile(file, [&](const std::string& json) {
      Recipe pages;
      ReadJson(json, [&](JsonReader& in) { pages = Read(in); });
      pages.AllowOnly("format instruments effects music");
      for (auto& [kind, recipes] : pages.Fields) {
        auto& known = book.Fields.try_emplace(kind, Recipe{Recipe::Object}).first->second.Fields;
        for (auto& [name, recipe] : recipes.Fields) {
          recipe.Feature = file.stem();
          if (!known.emplace(name, recipe).second) throw std::runtime_error("another file has " + name + " too");
        }
      }
    });
  }
  return book;
}

const Recipe& Recipe::Get(const std::string& name, Kind kind) const {
  static const char* names[] = {"number", "text", "list", "object"};
  auto found = Fields.find(name);
  if (found == Fields.end()) throw std::runtime_error("\"" + name + "\" is missing");
  if (found->second.Is != kind) throw std::runtime_error("\"" + name + "\" must be a " + names[kind]);
  return found->second;
}

const Recipe* Recipe::Find(const std::string& name, Kind kind) const {
  return Fields.contains(name) ? &Get(name, kind) : nullptr;
}

double Recipe::Num(const std::string& name, double otherwise) const {
  auto* found = Find(name, Number);
  return found ? found->Value : otherwise;
}

std::string Recipe::Str(const std::string& name, const std::string& otherwise) const {
  auto* found = Find(name, Text);
  return found ? found->Words : otherwise;
}

double Recipe::At(const Recipe* list, std::size_t index, double otherwise) {
  return list && index < list->Items.size() ? list->Items[index].Value : otherwise;
}

std::string Recipe::Describe() const {
  std::string text = Is == Number ? std::to_string(Value) : Is == Text ? Words : "(";
  for (auto& item : Items) text += item.Describe() + ",";
  for (auto& [name, field] : Fields) text += name + ":" + field.Describe() + ",";
  return text + ")";
}

void Recipe::AllowOnly(const std::string& words) const {
  for (auto& [name, value] : Fields) {
    if ((" " + words + " ").find(" " + name + " ") == std::string::npos) {
      throw std::runtime_error("unknown field " + name);
    }
  }
}

std::vector<std::string> Split(const std::string& text) {
  std::istringstream in(text);
  std::vector<std::string> words;
  for (std::string word; in >> word;) words.push_back(word);
  return words;
}
