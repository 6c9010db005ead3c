#include "MapBook.h"

#include <regex>
#include <sstream>

#include "Files.h"
#include "Levels.h"

namespace {
using Line = std::vector<std::string>;

Line SplitAt(char mark, const std::string& text) {
  Line parts;
  std::istringstream in(text);
  for (std::string part; std::getline(in, part, mark);) {
    if (!part.empty()) parts.push_back(part);
  }
  return parts;
}

/// Calls it with the words of each line that is no comment.
void ReadLines(const std::filesystem::path& file, MapBook& book, void (*read)(const Line&, MapBook&)) {
  std::string text = ReadFile(file);
  book.Text += text;
  for (auto& line : SplitAt('\n', text)) {
    if (line[0] == '#') continue;
    try {
      read(SplitAt(' ', line), book);
    } catch (const std::exception& failure) {
      throw std::runtime_error(file.string() + ": \"" + line + "\": " + failure.what());
    }
  }
}

void ReadPairs(const Line& line, MapBook::Words& into) {
  for (auto& word : line | std::views::drop(2)) into[SplitAt('=', word).at(0)] = SplitAt('=', word).at(1);
}

void ReadMap(const Line& line, MapBook& book) {
  if (line.at(0) == "hues") return ReadPairs(line, book.Hues[line.at(1)]);
  book.Maps.push_back(
      {line.at(1), line.at(2), SplitAt(',', line.at(3)), SplitAt(',', line.at(4)), line.at(5) == "wet"});
}

void ReadGroup(const Line& line, MapBook& book) {
  if (line.at(0) == "kind") {
    book.Kinds[line.at(1)].assign(line.begin() + 2, line.end());
  } else if (line[0] == "swap") {
    ReadPairs(line, book.Swaps[line.at(1)]);
  } else if (line[0] == "moves") {
    for (auto& sprite : line | std::views::drop(2)) book.Motions[sprite] = line[1];
  } else if (line[0] == "group") {
    book.Groups.push_back({line.at(1), line.at(2)});
  } else {
    for (auto& word : line) {
      bool isNeeded = word[0] == '!';
      Line part = SplitAt(',', word.substr(isNeeded));
      book.Groups.at(book.Groups.size() - 1)
          .Parts.push_back({part.at(0), std::stod(part.at(1)), std::stod(part.at(2)), std::stod(part.at(3)), isNeeded});
    }
  }
}

void ReadCrops(const Line& line, MapBook& book) {
  auto &colors = book.Hues["fruit"], &apart = book.Hues["apart"], &young = book.Hues["young"];
  if (line.at(0) == "hues") return ReadPairs(line, colors);
  if (line[0] == "shapes") {
    MapBook::Words shapes;
    ReadPairs(line, shapes);
    for (auto& [shape, space] : shapes) young[shape] = line[1] == "-" ? shape + "_2" : line[1];
    return apart.merge(shapes);
  }
  for (auto& word : line | std::views::drop(1)) {
    Line crop = SplitAt(':', word);
    book.Crops.push_back(
        {crop.at(0), young.at(crop[0]), colors.at(crop.size() > 1 ? crop[1] : "green"), std::stod(apart.at(crop[0]))});
  }
}

/// A piece begins with the line "## name".
MapBook::Words ReadPieces(const std::string& text) {
  MapBook::Words pieces;
  std::string name;
  for (auto& line : SplitAt('\n', text)) {
    if (line.starts_with("## ")) name = line.substr(3);
    if (line[0] != '#') pieces[name] += line + "\n";
  }
  return pieces;
}

/// The first colour of each class in the hour's style, then what the book has for all hours.
void CompleteHues(MapBook& book, const std::filesystem::path& art, const std::string& hour) {
  static const std::regex rule(R"(\.(\w+)\{\w+:(#\w{6}))");
  std::string style = hour == "day" ? "" : StyleOfHour(art, hour);
  book.Text += style;
  auto& hues = book.Hues[hour];
  for (std::sregex_iterator it(style.begin(), style.end(), rule), end; it != end; ++it)
    hues.emplace((*it)[1], (*it)[2]);
  for (auto& day : book.Hues["day"]) hues.insert(day);
}
}  // namespace

MapBook::MapBook(const std::filesystem::path& content) {
  ReadLines(content / "maps/maps.txt", *this, ReadMap);
  ReadLines(content / "maps/groups.txt", *this, ReadGroup);
  ReadLines(content / "maps/crops.txt", *this, ReadCrops);
  if (int(Maps.size()) != kMaps || int(Crops.size()) != FirstCrop(kMaps)) {
    throw std::runtime_error("content/maps lists " + std::to_string(Maps.size()) + " maps and " +
                             std::to_string(Crops.size()) + " crops");
  }
  std::string pieces = ReadFile(content / "maps/object.txt");
  Text += pieces;
  Pieces = ReadPieces(pieces);
  for (auto& map : Maps) CompleteHues(*this, content / "art", map.Hour);
  for (auto& atlas : ReadSpriteTables(content / "art")) {
    if (atlas.Name != "MapLand_day") continue;
    for (auto& sprite : atlas.Sprites) {
      Sprites[sprite.Name] = sprite;
      for (double side : {sprite.Left, sprite.Top, sprite.Width, sprite.Height}) Text += " " + std::to_string(side);
    }
  }
}
