#include "SpriteTable.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "Files.h"

namespace {

using Words = std::vector<std::string>;
struct Member {
  std::string Key, Value;
};

class TableReader {
 public:
  explicit TableReader(std::filesystem::path art) : _art(std::move(art)) {}

  /// The file's atlases. Its lists, boxes and groups stay known.
  std::vector<AtlasRow> Read(const std::filesystem::path& file) {
    _into = nullptr;
    InFile(file, [this](const std::string& text) { ReadLines(text); });
    for (auto& atlas : _atlases) atlas.Feature = file.stem();
    return std::exchange(_atlases, {});
  }

 private:
  void ReadLines(const std::string& text) {
    std::istringstream file(text);
    int number = 0;
    for (std::string line; std::getline(file, line);) {
      ++number;
      std::istringstream in(line);
      Words words;
      for (std::string word; in >> word && word[0] != '#';) words.push_back(word);
      if (words.empty()) continue;
      try {
        ReadLine(words);
      } catch (const std::exception& e) {
        throw std::runtime_error("line " + std::to_string(number) + ": " + e.what());
      }
    }
  }

  void ReadLine(const Words& words) {
    const std::string& first = words[0];
    if (first == "list") {
      auto& list = _lists[words.at(1)] = {};
      for (auto it = words.begin() + 2; it < words.end(); ++it) {
        auto equals = it->find('=');
        list.push_back({it->substr(0, equals), equals == it->npos ? *it : it->substr(equals + 1)});
      }
    } else if (first == "box") {
      _boxes[words.at(1)] = {words.begin() + 2, words.end()};
    } else if (first == "group") {
      _into = &_groups[words.at(1)];
    } else {
      Expand(words);
    }
  }

  // A line with {list} stands for one line a member: {list} is its name, {list:} its value.
  void Expand(const Words& words) {
    for (auto& word : words) {
      auto from = word.find('{');
      if (from == word.npos) continue;
      std::string name = word.substr(from + 1, word.find_first_of(":}", from) - from - 1);
      if (!_lists.contains(name)) throw std::runtime_error("there is no list " + name);
      for (auto& member : _lists[name]) {
        Words filled = words;
        for (auto& w : filled) w = Replaced(Replaced(w, "{" + name + "}", member.Key), "{" + name + ":}", member.Value);
        Expand(filled);
      }
      return;
    }
    words[0] == "atlas" ? AddAtlas(words) : AddSprite(words);
  }

  void AddAtlas(const Words& words) {
    AtlasRow atlas{words.at(1)};
    for (auto it = words.begin() + 2; it < words.end(); ++it) {
      auto [key, value] = Option(*it);
      if (key == "scale") {
        atlas.Scale = std::stod(value);
      } else if (key == "height") {
        atlas.Height = std::stod(value);
      } else if (key == "field") {
        atlas.IsField = true;
      } else if (key == "of") {
        atlas.Sprites = Group(value);
      } else if (key == "hour") {
        atlas.Style = StyleOfHour(_art, value);
      } else {
        throw std::runtime_error("unknown word " + *it);
      }
    }
    _atlases.push_back(std::move(atlas));
    _into = nullptr;
  }

  void AddSprite(const Words& words) {
    SpriteRow row{words[0], words.at(1)};
    std::size_t at = 2;
    const Words* box = &words;
    if (auto named = _boxes.find(words.at(2)); named != _boxes.end()) {
      box = &named->second;
      at = 0;
    }
    double* sides[] = {&row.Left, &row.Top, &row.Width, &row.Height};
    for (int i = 0; i < 4; ++i) *sides[i] = std::stod(box->at(at + i));
    for (std::size_t i = box == &words ? 6 : 3; i < words.size(); ++i) {
      auto [key, value] = Option(words[i]);
      if (key == "color") {
        row.Color = value;
      } else if (key == "class") {
        row.Class = value;
      } else if (key == "slices") {
        row.Slices = Numbers(value, 4);
      } else if (key == "pivot") {
        row.Pivot =
            value == "middle" ? std::vector{row.Left + row.Width / 2, row.Top + row.Height / 2} : Numbers(value, 2);
      } else if (key == "scale") {
        row.Scale = std::stod(value);
      } else {
        throw std::runtime_error("unknown word " + words[i]);
      }
    }
    auto* into = _into ? _into : _atlases.empty() ? nullptr : &_atlases.back().Sprites;
    if (!into) throw std::runtime_error("a sprite before the first atlas");
    into->push_back(std::move(row));
  }

  const std::vector<SpriteRow>& Group(const std::string& name) {
    auto atlas = std::ranges::find(_atlases, name, &AtlasRow::Name);
    if (atlas != _atlases.end()) return atlas->Sprites;
    if (!_groups.contains(name)) throw std::runtime_error("there is no group " + name);
    return _groups[name];
  }
  static std::pair<std::string, std::string> Option(const std::string& word) {
    auto equals = word.find('=');
    return {word.substr(0, equals), equals == word.npos ? "" : word.substr(equals + 1)};
  }
  static std::vector<double> Numbers(std::string text, std::size_t count) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream in(text);
    std::vector<double> numbers;
    for (double number; in >> number;) numbers.push_back(number);
    if (numbers.size() != count) throw std::runtime_error(std::to_string(count) + " numbers are wanted");
    return numbers;
  }

  std::filesystem::path _art;
  std::vector<AtlasRow> _atlases;
  std::map<std::string, std::vector<Member>> _lists;
  std::map<std::string, Words> _boxes;
  std::map<std::string, std::vector<SpriteRow>> _groups;
  std::vector<SpriteRow>* _into = nullptr;
};

}  // namespace

std::string StyleOfHour(const std::filesystem::path& art, const std::string& hour) {
  return hour == "-" ? "" : ReadFile(art / ("hour_" + hour + ".css"));
}

std::vector<AtlasRow> ReadSpriteTables(const std::filesystem::path& art) {
  TableReader common(art);
  auto atlases = common.Read(art / "sprites/common.txt");
  for (auto& file : FilesIn(art / "sprites", ".txt")) {
    if (file.stem() != "common") std::ranges::move(TableReader(common).Read(file), std::back_inserter(atlases));
  }
  return atlases;
}
