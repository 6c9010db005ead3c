#include "FileJobs.h"

#include <sstream>

#include "Files.h"
#include "Scenery.h"
#include "SpriteTable.h"
#include "base/Json.h"

namespace fs = std::filesystem;

namespace {

/// Everything that a file may show, such as "Interface[star_full]".
std::set<std::string> ListPictures(const fs::path& art) {
  std::set<std::string> pictures;
  for (auto& atlas : ReadSpriteTables(art)) {
    for (auto& sprite : atlas.Sprites) {
      pictures.insert(atlas.Name + "[" + sprite.Name + (atlas.IsField ? "_sdf]" : "]"));
    }
  }
  for (auto& scene : ReadSceneTable(art / "maps.txt")) pictures.insert(scene.Key + "[" + scene.Sprite + "]");
  return pictures;
}

/// The game would show a white box. Only pictures have names that end in a bracket.
void CheckPictures(const std::string& json, const std::set<std::string>& pictures) {
  for (auto end = json.find("]\""); end != json.npos; end = json.find("]\"", end + 1)) {
    auto begin = json.rfind('"', end) + 1;
    auto name = json.substr(begin, end + 1 - begin);
    if (!pictures.contains(name)) throw std::runtime_error("there is no picture " + name);
  }
}

void AddJsonFiles(Builder& builder, const fs::path& folder, const std::set<std::string>& pictures) {
  for (auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".json") continue;
    fs::path below = entry.path().lexically_relative(folder);
    std::string feature = below.has_parent_path() ? *below.begin() : "common";
    InFile(entry.path(), [&](const std::string& text) {
      CheckPictures(text, pictures);
      builder.Add(TextJob(entry.path().stem(), feature, text));
    });
  }
}

/// The files of all features as one. Several may add to a table, but no two may write the same term.
std::string MergedTexts(const fs::path& language) {
  std::map<std::string, std::map<std::string, std::string>> tables;
  for (auto& file : FilesIn(language, ".json")) {
    InFile(file, [&](const std::string& text) {
      ReadJson(text, [&](JsonReader& in) {
        in.Members([&](JsonReader& terms, std::string_view name) {
          auto& table = tables[std::string(name)];
          terms.Members([&](JsonReader& words, std::string_view key) {
            std::string term(key);
            if (!table.emplace(term, words.Text()).second) throw std::runtime_error(term + " is written twice");
          });
        });
      });
    });
  }
  JsonWriter json;
  json.BeginObject();
  for (auto& [name, table] : tables) {
    json.Name(name);
    json.BeginObject();
    for (auto& [term, words] : table) {
      json.Name(term);
      json.Text(words);
    }
    json.EndObject();
  }
  json.EndObject();
  return json.Take();
}

}  // namespace

void AddFiles(Builder& builder, const fs::path& content) {
  auto pictures = ListPictures(content / "art");
  AddJsonFiles(builder, content / "templates", pictures);
  AddJsonFiles(builder, content / "configurations", pictures);
  for (auto& language : fs::directory_iterator(content / "texts")) {
    if (!language.is_directory()) continue;
    builder.Add(TextJob("Texts_" + language.path().filename().string(), "texts", MergedTexts(language)));
  }
  std::istringstream fonts(ReadFile(content / "fonts.txt"));
  for (std::string line; std::getline(fonts, line);) {
    std::istringstream words(line);
    if (std::string key, file; words >> key >> file && key[0] != '#') {
      builder.Add(TextJob(key, "fonts", ReadFile(file)));
    }
  }
}
