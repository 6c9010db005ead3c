#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

/// A text taken apart: its letters, and what tags say about them.
struct TextMarkup {
  struct Span {  ///< holds from this letter to the next span
    std::uint32_t From = 0;
    float Size = 1;  ///< share of the text's size; below zero: in units
    std::optional<vec4> Color;
    bool IsBold = false;
    float Monospace = 0;  ///< the width of every letter, in shares of the size; 0: its own
    int Link = -1;
  };
  struct Insert {  ///< stands where a letter is kInsert
    Sprite Picture;
    float Width = 0;  ///< of a gap, in shares of the size; below zero: in units
  };
  static constexpr char32_t kInsert = 0xFFFC;

  std::u32string Letters;
  std::vector<Span> Spans;  ///< at least one
  std::vector<Insert> Inserts;
  std::vector<std::string> Links;

  /// Understands <color=green>, <color=#RRGGBBAA>, <size=40>, <size=80%>, <b>, <space=0.5em>, <mspace=0.6em>,
  /// <sprite name="coin"> and <link="id">, and </...> to end them. What is no such tag is text. Sprites are looked for
  /// in the atlas of that key.
  void Parse(std::string_view text, std::string_view atlas);
  void SetPlain(std::string_view text);  ///< without tags
};

}  // namespace Engine
