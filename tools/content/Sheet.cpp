#include "Sheet.h"

#include <algorithm>
#include <stdexcept>

#include "Atlas.h"
#include "Scenery.h"

namespace {

struct Entry {
  std::string Name;
  Picture Image;
};

void Blend(const Picture& from, Picture& to, int left, int top) {
  for (int y = std::max(0, -top); y < std::min(from.Height, to.Height - top); ++y) {
    for (int x = std::max(0, -left); x < std::min(from.Width, to.Width - left); ++x) {
      auto *over = from.At(x, y), *under = static_cast<const std::uint8_t*>(nullptr);
      auto* at = to.At(left + x, top + y);
      under = at;
      for (int c = 0; c < 4; ++c) at[c] = std::uint8_t(over[c] + under[c] * (255 - over[3]) / 255);
    }
  }
}

Picture Cut(const Picture& from, int left, int top, int width, int height) {
  Picture cut(width, height);
  Blend(from, cut, -left, -top);
  return cut;
}

Picture Shrunk(const Picture& large, int by) {
  Picture small(large.Width / by, large.Height / by);
  for (int y = 0; y < small.Height; ++y) {
    for (int x = 0; x < small.Width; ++x) {
      for (int c = 0; c < 4; ++c) {
        int sum = 0;
        for (int i = 0; i < by * by; ++i) sum += large.At(x * by + i % by, y * by + i / by)[c];
        small.At(x, y)[c] = std::uint8_t(sum / (by * by));
      }
    }
  }
  return small;
}

// What a phone of 2340x1080 shows of the land, at a sixth of its size.
Picture AsOnWideScreen(const SceneRow& row, const Drawings& drawings, const std::string& style) {
  int width = 2496, height = 1152;
  Picture land = Draw(ComposeScene(row, drawings), {}, kSceneWidth, kSceneHeight, style);
  return Shrunk(Cut(land, (kSceneWidth - width) / 2, (kSceneHeight - height) / 2 + row.Lift, width, height), 6);
}

std::vector<Entry> Collect(const std::filesystem::path& art, const std::vector<std::string>& names) {
  std::vector<Entry> entries;
  Drawings drawings(art);
  auto atlases = ReadSpriteTables(art);
  auto scenes = ReadSceneTable(art / "maps.txt");
  for (auto& name : names) {
    std::size_t before = entries.size();
    for (auto& row : atlases) {
      if (row.Name != name) continue;
      Atlas atlas = MakeAtlas(row, drawings);
      for (auto& s : atlas.Image.Sprites) {
        Picture whole(s.Width, s.Height);
        Blend(Cut(atlas.Pages[s.Page], s.Rect.X, s.Rect.Y, s.Rect.Width, s.Rect.Height), whole, s.Left, s.Top);
        entries.push_back({s.Name, std::move(whole)});
      }
    }
    for (auto& row : scenes) {
      if (row.Key == name) entries.push_back({row.Key, AsOnWideScreen(row, drawings, StyleOfHour(art, row.Hour))});
    }
    if (entries.size() == before) throw std::runtime_error("there is no atlas or background " + name);
  }
  return entries;
}

}  // namespace

Picture MakeSheet(const std::filesystem::path& art, const std::vector<std::string>& names) {
  constexpr int gap = 16, label = 22, rowWidth = 1800;
  auto entries = Collect(art, names);
  struct Place {
    int X, Y;
  };
  std::vector<Place> places;
  int x = gap, y = gap, rowHeight = 0, width = 0;
  for (auto& [name, image] : entries) {
    int cell = std::max(image.Width, int(name.size()) * 9);
    if (x > gap && x + cell > rowWidth) {
      x = gap;
      y += rowHeight + label + gap;
      rowHeight = 0;
    }
    places.push_back({x, y});
    x += cell + gap;
    rowHeight = std::max(rowHeight, image.Height);
    width = std::max(width, x);
  }
  int height = y + rowHeight + label + gap;
  std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 " + std::to_string(width) + " " +
                    std::to_string(height) + "'><rect width='100%' height='100%' fill='#97c958'/>" +
                    "<g font-family='Cabin' font-size='16' fill='#4b2b3f'>";
  for (std::size_t i = 0; i < entries.size(); ++i) {
    svg += "<text x='" + std::to_string(places[i].X) + "' y='" +
           std::to_string(places[i].Y + entries[i].Image.Height + 16) + "'>" + entries[i].Name + "</text>";
  }
  Picture sheet = Draw(svg + "</g></svg>", art, width, height);
  for (std::size_t i = 0; i < entries.size(); ++i) Blend(entries[i].Image, sheet, places[i].X, places[i].Y);
  return sheet;
}
