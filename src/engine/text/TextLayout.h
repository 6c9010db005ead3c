#pragma once
#include "engine/text/Font.h"
#include "engine/text/TextMarkup.h"

namespace Engine {

/// Where a text stands in its rectangle: one of the first row plus one of the second.
namespace TextAlign {
enum : int {
  Left = 1,
  Center = 2,
  Right = 4,
  Justified = 8,  ///< spaces fill every line but the last
  Flush = 16,     ///< spaces fill every line
  Geometry = 32,  ///< centred by what is seen
  Top = 256,
  Middle = 512,
  Bottom = 1024,
  Baseline = 2048,
  Midline = 4096,  ///< centred by what is seen: without room for letters that aren't there
  Capline = 8192,  ///< centred by the height of capital letters
};
}  // namespace TextAlign

/// What decides where the letters of a text stand.
struct TextStyle {
  float Size = 36;
  int Align = TextAlign::Left | TextAlign::Top;
  bool Wraps = true;
  float LineSpacing = 0, WordSpacing = 0;  ///< in hundredths of the size
};

/// A text as letters in their places, in lines. Shaped once; broken into lines for each width and size.
class TextLayout {
 public:
  struct Letter {
    char32_t Code;
    std::uint32_t Glyph;
    Font* Face;
    float Advance;  ///< share of the size, as Offset
    vec2 Offset;
    std::uint16_t Span;
    std::int16_t Insert = -1;
    // set by Arrange:
    int Line = 0;
    float Size = 0;  ///< of its font
    vec2 Pen{0};
    float Width = 0;
  };
  struct Line {
    size_t From, To;
    float Width = 0;  ///< without spaces at its end
    float Ascent = 0, Descent = 0;
    float Baseline = 0;
  };

  void SetText(const TextMarkup& text, const Ref<Font>& font);
  /// The size the text needs when lines may be this wide; zero or less: any width.
  vec2 Measure(const TextStyle& style, float width);
  /// Puts the letters into their places in the rectangle. A text that is too large reaches beyond it.
  void Arrange(const TextStyle& style, const Rect& room);

  const std::vector<Letter>& Letters() const { return _letters; }
  const std::vector<Line>& Lines() const { return _lines; }
  const TextMarkup::Span& SpanOf(const Letter& letter) const { return _spans[letter.Span]; }
  const TextMarkup::Insert& InsertOf(const Letter& letter) const { return _inserts[size_t(letter.Insert)]; }

  /// How tall a picture stands among letters, as a share of their size.
  static constexpr float kInsertHeight = 1.1f;
  /// How much wider bold letters are, as a share of their size.
  static constexpr float kBolder = 0.03f;

 private:
  void Break(const TextStyle& style, float width);
  float SizeOf(const Letter& letter, const TextStyle& style) const;
  float AdvanceOf(const Letter& letter, const TextStyle& style) const;

  std::vector<Letter> _letters;
  std::vector<Line> _lines;
  std::vector<TextMarkup::Span> _spans;
  std::vector<TextMarkup::Insert> _inserts;
  Ref<Font> _font;
  std::vector<Font::Placed> _placed;
};

}  // namespace Engine
