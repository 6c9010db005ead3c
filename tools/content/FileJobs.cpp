#include "FileJobs.h"

#include <sstream>

#include "Files.h"
#include "base/Json.h"

namespace fs = std::filesystem;

namespace {

void AddJsonFiles(Builder& builder, const fs::path& folder) {
  for (auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".json") continue;
    fs::path below = entry.path().lexically_relative(folder);
    std::string feature = below.has_parent_path() ? *below.begin() : "common";
    builder.Add(TextJob(entry.path().stem(), feature, ReadFile(entry.path())));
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
  AddJsonFiles(builder, content / "templates");
  AddJsonFiles(builder, content / "configurations");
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
