#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "SpriteTable.h"

/// What maps are laid out from: the files of content/maps, whose heads explain them.
struct MapBook {
  struct Map {
    std::string Hour, Hills;
    std::vector<std::string> Trees, Favourites;
    bool IsWet = false;
  };
  struct Group {
    struct Part {
      std::string Sprite;
      double X = 0, Y = 0, Scale = 1;
      bool IsNeeded = false;  // without room for it the group isn't placed
    };
    std::string Name, Zone;
    std::vector<Part> Parts;
  };
  struct Crop {
    std::string Shape, Young, Color;
    double Apart = 100;  // its plants along a ridge
  };
  using Words = std::map<std::string, std::string>;

  explicit MapBook(const std::filesystem::path& content);

  std::vector<Map> Maps;
  std::vector<Group> Groups;
  std::vector<Crop> Crops;
  std::map<std::string, std::vector<std::string>> Kinds;  ///< sprites that may stand for a word
  std::map<std::string, Words> Swaps;                     ///< by hour: sprites that take the place of others
  Words Motions;                                          ///< by sprite
  std::map<std::string, Words> Hues;                      ///< by hour and class: "#rrggbb"
  std::map<std::string, SpriteRow> Sprites;               ///< of the land
  Words Pieces;                                           ///< of a map's object, with {gaps}
  std::string Text;                                       ///< everything that was read, for the hash of a job
};
