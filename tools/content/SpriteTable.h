#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

/// One line of the sprite table: a part of a drawing that becomes a sprite.
struct SpriteRow {
  std::string Name;
  std::string Drawing;                              // "cards#front"
  double Left = 0, Top = 0, Width = 0, Height = 0;  // the part's box in the drawing's units
  std::string Color = "#4b2b3f";                    // of what the drawing leaves to its user
  std::string Class;                                // by which an hour's style gives it another colour
  std::vector<double> Slices;                       // left, top, right, bottom; none when it isn't sliced
  std::vector<double> Pivot;  // in the drawing's units; none: 0,0, or the middle when it is sliced
  double Scale = 0;           // pixels a unit; 0: the atlas's own
};

struct AtlasRow {
  std::string Name;
  std::string Feature;   // the file that it stands in
  std::string Style;     // the text of its hour; none: as drawn
  double Scale = 1;      // pixels a unit
  double Height = 0;     // every sprite gets so many pixels instead
  bool IsField = false;  // distance fields of the outlines instead of pictures; names end in "_sdf"
  std::vector<SpriteRow> Sprites;
};

/// The text of hour_NAME.css; none for "-", which stands for "as drawn".
std::string StyleOfHour(const std::filesystem::path& art, const std::string& hour);

/// Reads all files in sprites/ of the art folder; the head of common.txt explains them. Fails with the wrong line.
std::vector<AtlasRow> ReadSpriteTables(const std::filesystem::path& art);
