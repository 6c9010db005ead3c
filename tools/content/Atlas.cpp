#include "Atlas.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <optional>
#include <stdexcept>

#include "Files.h"

using Engine::PixelRect;
using Engine::SpriteInfo;

namespace {

constexpr int kPageSize = 2048;
// Around a sprite its edge is repeated, so that filtering never sees a neighbour. A picture's smallest form has one
// pixel for so many in a row; where sprites begin at multiples of it, none of those pixels holds two sprites.
constexpr int kEdge = 4;
constexpr int kFieldShrink = 4;         // distances are measured in a picture so many times larger
constexpr double kFieldSpread = 0.125;  // of the sprite's height, to either side of the outline

struct Drawn {
  SpriteInfo Info;
  Picture Pixels;
};

Drawn DrawSprite(const AtlasRow& atlas, const SpriteRow& row, const Drawings& drawings) {
  double scale = atlas.Height ? atlas.Height / row.Height : row.Scale ? row.Scale : atlas.Scale;
  int width = int(std::lround(row.Width * scale)), height = int(std::lround(row.Height * scale));
  std::string svg = DocumentOf(row, drawings);
  Drawn drawn;
  SpriteInfo& info = drawn.Info;
  if (atlas.IsField) {
    drawn.Pixels =
        DistanceField(Draw(svg, {}, width * kFieldShrink, height * kFieldShrink), kFieldShrink, kFieldSpread * height);
    info.Name = row.Name + "_sdf";
  } else {
    drawn.Pixels = Draw(svg, {}, width, height, atlas.Style);
    info.Name = row.Name;
  }
  if (std::ranges::all_of(drawn.Pixels.Pixels, [](auto byte) { return byte == 0; })) {
    throw std::runtime_error("nothing is drawn for " + row.Name + ": " + row.Drawing + " lies outside its box");
  }
  info.Width = width, info.Height = height;
  info.PixelsPerUnit = atlas.Height ? 1 : float(scale);
  if (!row.Slices.empty()) {
    auto side = [&](int i) { return float(row.Slices[i] * scale); };
    info.Border = {.Left = side(0), .Bottom = side(3), .Right = side(2), .Top = side(1)};
  }
  if (!row.Pivot.empty() || row.Slices.empty()) {
    double x = row.Pivot.empty() ? 0 : row.Pivot[0], y = row.Pivot.empty() ? 0 : row.Pivot[1];
    info.PivotX = float((x - row.Left) / row.Width), info.PivotY = float(1 - (y - row.Top) / row.Height);
  }
  return drawn;
}

// Cuts off the see-through edges. What is sliced or has a twin in another atlas keeps them.
void Trim(Drawn& drawn) {
  const Picture& all = drawn.Pixels;
  int left = all.Width, top = all.Height, right = 0, bottom = 0;
  for (int y = 0; y < all.Height; ++y) {
    for (int x = 0; x < all.Width; ++x) {
      if (!all.At(x, y)[3]) continue;
      left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y),
      bottom = std::max(bottom, y + 1);
    }
  }
  Picture cut(right - left, bottom - top);
  for (int y = 0; y < cut.Height; ++y) std::memcpy(cut.At(0, y), all.At(left, top + y), std::size_t(cut.Width) * 4);
  drawn.Info.Left = left, drawn.Info.Top = top;
  drawn.Pixels = std::move(cut);
}

// Fills a page from the top; remembers how deep it is filled at every x. Counts in steps of an edge's width.
class Packer {
 public:
  explicit Packer(int width) : _depth(width) {}
  /// The place of a rectangle, as high up as possible; none when the page is full.
  std::optional<std::pair<int, int>> Place(int width, int height) {
    int bestX = -1, bestY = kPageSize / kEdge - height + 1;
    for (int x = 0; x + width <= int(_depth.size());) {
      auto deepest = std::max_element(_depth.begin() + x, _depth.begin() + x + width);
      if (*deepest < bestY) bestX = x, bestY = *deepest;
      int next = x + 1;  // places at the same depth need not be tried
      while (next < int(_depth.size()) && _depth[next] == _depth[x]) ++next;
      x = next;
    }
    if (bestX < 0) return std::nullopt;
    std::fill_n(_depth.begin() + bestX, width, bestY + height);
    return std::pair{bestX, bestY};
  }
  int Depth() const { return *std::ranges::max_element(_depth); }

 private:
  std::vector<int> _depth;
};

// The steps that a sprite takes up with its edges.
int StepsFor(int pixels) { return (pixels + kEdge - 1) / kEdge + 2; }

void Paste(const Picture& sprite, const PixelRect& at, Picture& page) {
  for (int y = -kEdge; y < (StepsFor(at.Height) - 1) * kEdge; ++y) {
    for (int x = -kEdge; x < (StepsFor(at.Width) - 1) * kEdge; ++x) {
      auto* from = sprite.At(std::clamp(x, 0, at.Width - 1), std::clamp(y, 0, at.Height - 1));
      std::memcpy(page.At(at.X + x, at.Y + y), from, 4);
    }
  }
}

// The squared distance of every pixel from the nearest one that is inside (or outside): first along columns, then
// along rows, where each pixel stands for a parabola and the lowest ones count.
std::vector<float> SquaredDistances(const Picture& picture, bool toInside) {
  int w = picture.Width, h = picture.Height;
  constexpr float far = 1e10f;
  std::vector<float> all(std::size_t(w) * h);
  for (int y = 0; y < h; ++y) {
    for (int x = 0; x < w; ++x) all[std::size_t(y) * w + x] = (picture.At(x, y)[3] > 127) == toInside ? 0 : far;
  }
  std::vector<float> line(std::max(w, h)), starts(line.size() + 1);
  std::vector<int> tops(line.size());
  auto along = [&](float* first, int count, int step) {
    for (int i = 0; i < count; ++i) line[i] = first[std::size_t(i) * step];
    int last = 0;
    tops[0] = 0, starts[0] = -far, starts[1] = far;
    for (int i = 1; i < count; ++i) {
      float cross;
      while ((cross = ((line[i] + float(i) * i) - (line[tops[last]] + float(tops[last]) * tops[last])) /
                      (2 * float(i - tops[last]))) <= starts[last])
        --last;
      tops[++last] = i, starts[last] = cross, starts[last + 1] = far;
    }
    for (int i = 0, k = 0; i < count; ++i) {
      while (starts[k + 1] < i) ++k;
      first[std::size_t(i) * step] = float(i - tops[k]) * (i - tops[k]) + line[tops[k]];
    }
  };
  for (int x = 0; x < w; ++x) along(&all[x], h, w);
  for (int y = 0; y < h; ++y) along(&all[std::size_t(y) * w], w, 1);
  return all;
}

}  // namespace

std::string DocumentOf(const SpriteRow& row, const Drawings& drawings) try {
  std::string box;
  for (double number : {row.Left, row.Top, row.Width, row.Height}) box += std::to_string(number) + " ";
  return drawings.Document(
      "viewBox='" + box + "' preserveAspectRatio='none' color='" + row.Color + "' fill='" + row.Color + "'",
      "<use class='" + row.Class + "' href='" + Replaced(row.Drawing, "#", ".svg#") + "'/>");
} catch (const std::exception& e) {
  throw std::runtime_error("sprite " + row.Name + ": " + e.what());
}

Picture DistanceField(const Picture& large, int shrink, double spread) {
  auto toInside = SquaredDistances(large, true), toOutside = SquaredDistances(large, false);
  Picture field(large.Width / shrink, large.Height / shrink);
  for (int y = 0; y < field.Height; ++y) {
    for (int x = 0; x < field.Width; ++x) {
      auto middle = std::size_t(y * shrink + shrink / 2) * large.Width + x * shrink + shrink / 2;
      double distance = (std::sqrt(toOutside[middle]) - std::sqrt(toInside[middle])) / shrink;
      auto value = std::uint8_t(std::clamp(127.5 + 127.5 * distance / spread, 0., 255.));
      std::memset(field.At(x, y), value, 4);
    }
  }
  return field;
}

Atlas MakeAtlas(const AtlasRow& row, const Drawings& drawings) {
  std::vector<Drawn> sprites;
  for (auto& sprite : row.Sprites) {
    sprites.push_back(DrawSprite(row, sprite, drawings));
    if (sprite.Slices.empty() && !row.Height) Trim(sprites.back());
  }
  std::vector<Drawn*> order;
  for (auto& sprite : sprites) order.push_back(&sprite);
  std::ranges::sort(order, std::greater(),
                    [](Drawn* s) { return std::tuple(s->Pixels.Height, s->Pixels.Width, s->Info.Name); });

  double area = 0;
  int widest = 0;
  for (auto& sprite : sprites) {
    int w = StepsFor(sprite.Pixels.Width) * kEdge, h = StepsFor(sprite.Pixels.Height) * kEdge;
    area += double(w) * h;
    widest = std::max(widest, w);
  }
  int width = 64;
  while (width < kPageSize && (width < widest || double(width) * width < area)) width *= 2;

  Atlas atlas;
  std::vector<Packer> packers;
  for (std::size_t i = 0; i < order.size(); ++i) {
    auto& [info, pixels] = *order[i];
    info.Rect.Width = pixels.Width, info.Rect.Height = pixels.Height;
    auto twin = std::find_if(order.begin(), order.begin() + i, [&](Drawn* other) { return other->Pixels == pixels; });
    if (twin != order.begin() + i) {
      info.Page = (*twin)->Info.Page, info.Rect = (*twin)->Info.Rect;
      continue;
    }
    int w = StepsFor(pixels.Width), h = StepsFor(pixels.Height);
    if (std::max(w, h) * kEdge > kPageSize) throw std::runtime_error(info.Name + " is larger than a page");
    for (info.Page = 0;; ++info.Page) {
      if (info.Page == int(packers.size())) packers.emplace_back(width / kEdge);
      if (auto place = packers[info.Page].Place(w, h)) {
        info.Rect.X = (place->first + 1) * kEdge, info.Rect.Y = (place->second + 1) * kEdge;
        break;
      }
    }
  }
  for (auto& packer : packers) {
    int height = packer.Depth() * kEdge;
    atlas.Pages.emplace_back(width, height);
    atlas.Image.Pages.push_back({width, height, {}, {}, {}});
  }
  for (auto& [info, pixels] : sprites) {
    Paste(pixels, info.Rect, atlas.Pages[info.Page]);
    atlas.Image.Sprites.push_back(info);
  }
  std::ranges::sort(atlas.Image.Sprites, {}, &SpriteInfo::Name);
  auto same = std::ranges::adjacent_find(atlas.Image.Sprites, {}, &SpriteInfo::Name);
  if (same != atlas.Image.Sprites.end()) throw std::runtime_error(row.Name + " has two sprites named " + same->Name);
  return atlas;
}
