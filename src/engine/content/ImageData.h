#pragma once
#include <algorithm>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Object.h"

namespace Engine {

/// Counts in pixels of a page, from its upper left corner.
struct PixelRect {
  int X = 0, Y = 0, Width = 0, Height = 0;
};

/// The edges of a nine-slice picture, in pixels of the original. All zero: it is not sliced.
struct SpriteBorder {
  float Left = 0, Bottom = 0, Right = 0, Top = 0;
};

/// A picture on a page. Its see-through edges are cut off: what is drawn is Rect, placed inside the original size.
struct SpriteInfo {
  std::string Name;
  int Page = 0;
  PixelRect Rect;             // its edge is repeated around it
  int Left = 0, Top = 0;      // how much of the original was cut off there, in pixels
  int Width = 0, Height = 0;  // of the original, in pixels
  SpriteBorder Border;
  float PivotX = 0.5f, PivotY = 0.5f;  // share of the original, from its lower left corner
  float PixelsPerUnit = 1;             // original size in scene units = pixels / this
};

/// One texture: RGBA, 8 bits each, colour multiplied by alpha, rows from the top without gaps.
struct ImagePage {
  int Width = 0, Height = 0;
  std::span<const std::uint8_t> Pixels;
  Ref<const void> Memory;  // keeps Pixels; both may be emptied once the page is on the graphics card
  Ref<void> Texture;       // belongs to the drawing code: what it made of the page, so that it is uploaded once
};

/// An atlas, or a single picture as an atlas of one.
struct ImageData {
  std::vector<ImagePage> Pages;
  std::vector<SpriteInfo> Sprites;  // sorted by name

  const SpriteInfo* Find(std::string_view name) const {
    auto found = std::ranges::lower_bound(Sprites, name, {}, [](auto& s) -> std::string_view { return s.Name; });
    return found != Sprites.end() && found->Name == name ? &*found : nullptr;
  }
};

}  // namespace Engine
