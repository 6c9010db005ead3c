/*
 * Turns parsed markup into shaped letters, breaks them into lines and gives each letter its place.
 * SetText must come first: it fills _letters, whose advances are shares of the font size, so a new
 * size or width needs no new shaping. Measure and Arrange both run Break, which writes _lines anew
 * with the first base line at zero; Arrange then moves the lines into the rectangle and sets Pen,
 * Size, Width and Line of the letters. A Measure after an Arrange therefore leaves lines that may
 * no longer match the places of the letters.
 */
#include "engine/text/TextLayout.h"

namespace Engine {

// ---- letters

static Font* FontFor(char32_t letter, Font* own) {
  // Control characters such as a line break stay with the text's own font even without a glyph, so
  // they are not looked for in the fallbacks. A letter that no font knows comes back to the own
  // font too.
  if (own->GlyphOf(letter) || letter < ' ') return own;
  for (auto& other : Fonts::Fallbacks()) {
    if (other->GlyphOf(letter)) return other.get();
  }
  return own;
}

void TextLayout::SetText(const TextMarkup& text, const Ref<Font>& font) {
  _font = font;
  _spans = text.Spans;
  _inserts = text.Inserts;
  _letters.clear();
  // Without a font there are no letters, and Measure and Arrange return before Break would read
  // _font.
  if (!font) return;  // a program that shows nothing needs none
  std::u32string_view letters = text.Letters;
  std::int16_t insert = 0;
  size_t span = 0;
  for (size_t from = 0; from < letters.size();) {
    while (span + 1 < _spans.size() && _spans[span + 1].From <= from) ++span;
    if (letters[from] == TextMarkup::kInsert) {
      // Inserts are matched by order: the first kInsert letter takes _inserts[0], the next
      // _inserts[1]. The advance stays 0 because AdvanceOf works out the width from the insert.
      _letters.push_back({letters[from++], 0, font.get(), 0, vec2(0), std::uint16_t(span), insert++});
      continue;
    }
    // A piece ends where font or tags change: only inside it do letters know their neighbours.
    size_t end = span + 1 < _spans.size() ? _spans[span + 1].From : letters.size();
    auto* face = FontFor(letters[from], font.get());
    size_t to = from + 1;
    while (to < end && letters[to] != TextMarkup::kInsert && FontFor(letters[to], font.get()) == face) ++to;
    _placed.clear();
    face->Shape(letters.substr(from, to - from), _placed);
    for (auto& placed : _placed) {
      char32_t code = letters[from + placed.Letter];
      float advance = code < ' ' ? 0 : placed.Advance;
      _letters.push_back({code, placed.Glyph, face, advance, placed.Offset, std::uint16_t(span)});
    }
    from = to;
  }
}

float TextLayout::SizeOf(const Letter& letter, const TextStyle& style) const {
  float size = _spans[letter.Span].Size;
  return size < 0 ? -size : size * style.Size;
}

float TextLayout::AdvanceOf(const Letter& letter, const TextStyle& style) const {
  float size = SizeOf(letter, style);
  if (letter.Insert >= 0) {
    auto& insert = _inserts[size_t(letter.Insert)];
    // A picture of 64 by 32 at size 40 is 2 * 1.1 * 40 = 88 wide.
    if (insert.Picture) return insert.Picture.Size().x / insert.Picture.Size().y * kInsertHeight * size;
    return insert.Width < 0 ? -insert.Width : insert.Width * size;
  }
  float advance = letter.Advance * size;
  // A fixed width replaces the font's own, while the extra for bold and for word spacing is still
  // added to it.
  if (float own = _spans[letter.Span].Monospace; own != 0 && letter.Code >= ' ') advance = own < 0 ? -own : own * size;
  if (_spans[letter.Span].IsBold && letter.Code > ' ') advance += kBolder * size;
  if (letter.Code == ' ') advance += style.WordSpacing / 100 * size;
  return advance;
}

// ---- lines

static bool IsSpace(char32_t letter) { return letter == ' ' || letter == '\n' || letter == 0x200B || letter == 0x3000; }

/// Scripts without spaces, where nearly every letter may begin a line.
static bool IsIdeographic(char32_t letter) {
  return (letter >= 0x2E80 && letter < 0xA4D0) || (letter >= 0xF900 && letter < 0xFB00) ||
         (letter >= 0xFF00 && letter < 0xFFF0) || letter >= 0x20000;
}

static bool CanBreakBetween(char32_t before, char32_t after) {
  // A run of spaces stays with the word before it: the break comes after its last one.
  if (IsSpace(after)) return false;
  if (IsSpace(before)) return true;
  // A dash before a digit offers no break, so "10-20" is parted only when it is too long for a
  // line.
  if ((before == '-' || before == 0x2013 || before == 0x2014) && after > '9') return true;
  if (!IsIdeographic(before) && !IsIdeographic(after)) return false;
  constexpr std::u32string_view kNeverFirst =
      U"、。，．・：；？！）」』】〕〉》ーぁぃぅぇぉっゃゅょァィゥェォッャュョ,.:;?!)]}%";
  constexpr std::u32string_view kNeverLast = U"（「『【〔〈《([{";
  return kNeverFirst.find(after) == kNeverFirst.npos && kNeverLast.find(before) == kNeverLast.npos;
}

void TextLayout::Break(const TextStyle& style, float width) {
  _lines.clear();
  constexpr float kRounding = 0.01f;  // a text must fit into the width it asked for
  float room = style.Wraps && width > 0 ? width + kRounding : INFINITY;
  Line line{0, 0};
  float pen = 0;
  size_t breakAt = 0;  // where the line could end, and how wide it would be
  float breakWidth = 0;
  auto close = [&](size_t to, float lineWidth) {
    line.To = to;
    line.Width = lineWidth;
    for (size_t i = line.From; i < to; ++i) {
      float size = SizeOf(_letters[i], style);
      line.Ascent = std::max(line.Ascent, _font->Ascender() * size);
      line.Descent = std::max(line.Descent, -_font->Descender() * size);
    }
    // The line after a final line break holds no letter, so its height comes from the text's own
    // size.
    if (line.From == to) {
      line.Ascent = _font->Ascender() * style.Size;
      line.Descent = -_font->Descender() * style.Size;
    }
    _lines.push_back(line);
    line = {to, to};
    pen = breakWidth = 0;
    breakAt = to;
  };

  float seen = 0;  // the width up to the last letter that is no space
  for (size_t i = 0; i < _letters.size(); ++i) {
    auto& letter = _letters[i];
    if (i > line.From && CanBreakBetween(_letters[i - 1].Code, letter.Code)) {
      breakAt = i;
      breakWidth = seen;
    }
    float advance = AdvanceOf(letter, style);
    // Spaces may hang over the edge, and the first letter of a line stays even when it is too
    // wide, or the loop would never get on. With letters 30 wide and room for 220, "aaa bbb ccc"
    // overflows at the first c: breakAt is 8 and breakWidth 210.
    if (!IsSpace(letter.Code) && pen + advance > room && i > line.From) {
      bool isLongWord = breakAt <= line.From;  // it is cut where the room ends
      size_t next = isLongWord ? i : breakAt;
      close(next, isLongWord ? seen : breakWidth);
      // The loop's ++i leads to next, so letters behind the break are measured again in the new
      // line.
      i = next - 1;
      seen = 0;
      continue;
    }
    pen += advance;
    if (!IsSpace(letter.Code)) seen = pen;
    if (letter.Code == '\n') {
      close(i + 1, seen);
      seen = 0;
    }
  }
  close(_letters.size(), seen);

  float baseline = 0;
  for (size_t i = 0; i < _lines.size(); ++i) {
    if (i) baseline -= _lines[i - 1].Descent + _lines[i].Ascent + style.LineSpacing / 100 * style.Size;
    _lines[i].Baseline = baseline;
  }
}

/// Makes the lines about as long as one another: the smallest width that needs no more of them and cuts no word.
template <class F>
static void Balance(const std::vector<TextLayout::Line>& lines, const std::vector<TextLayout::Letter>& letters,
                    F breakAtWidth) {
  size_t count = lines.size();
  auto isGood = [&] {
    return lines.size() == count && std::all_of(lines.begin(), lines.end() - 1, [&](auto& line) {
             auto last = letters[line.To - 1].Code;
             return last == '\n' || CanBreakBetween(last, letters[line.To].Code);
           });
  };
  if (count < 2 || !isGood()) return;
  constexpr int kSteps = 8;
  float low = 0, high = std::ranges::max(lines, {}, &TextLayout::Line::Width).Width;
  // The lines looked at here are rewritten by each try. Eight halvings narrow the range to 1/256
  // of the widest line.
  for (int step = 0; step < kSteps; ++step) {
    float middle = (low + high) / 2;
    breakAtWidth(middle);
    (isGood() ? high : low) = middle;
  }
  // The last try may have failed, so the lines are made once more at the smallest width that
  // passed.
  breakAtWidth(high);
}

vec2 TextLayout::Measure(const TextStyle& style, float width) {
  if (_letters.empty()) return vec2(0);
  Break(style, width);
  float widest = 0;
  for (auto& line : _lines) widest = std::max(widest, line.Width);
  return {widest, _lines[0].Ascent - _lines.back().Baseline + _lines.back().Descent};
}

void TextLayout::Arrange(const TextStyle& style, const Rect& room) {
  if (_letters.empty()) return;
  Break(style, room.Size().x);
  if (style.Align & TextAlign::Center) Balance(_lines, _letters, [&](float width) { Break(style, width); });

  // Heights are relative to the first base line, up being positive. The choices below overwrite
  // one another, so the last flag that is set wins.
  float top = _lines[0].Ascent, bottom = _lines.back().Baseline - _lines.back().Descent;
  float middle = room.Center().y;
  float down = room.Max.y - top;  // how far up the first base line stands
  if (style.Align & TextAlign::Middle) down = middle - (top + bottom) / 2;
  if (style.Align & TextAlign::Bottom) down = room.Min.y - bottom;
  if (style.Align & TextAlign::Baseline) down = middle - (_lines[0].Baseline + _lines.back().Baseline) / 2;
  if (style.Align & TextAlign::Capline) {
    down = middle - (_font->CapHeight() * style.Size + _lines.back().Baseline) / 2;
  }

  for (int number = 0; number < int(_lines.size()); ++number) {
    auto& line = _lines[size_t(number)];
    line.Baseline += down;
    float pen = room.Min.x, wider = 0, free = room.Size().x - line.Width;
    // A line closed by a line break ends a paragraph, and Justified doesn't stretch it.
    bool isLast = number + 1 == int(_lines.size()) || (line.To > line.From && _letters[line.To - 1].Code == '\n');
    if (style.Align & (TextAlign::Center | TextAlign::Geometry)) pen += free / 2;
    if (style.Align & TextAlign::Right) pen += free;
    if (style.Align & TextAlign::Flush || (style.Align & TextAlign::Justified && !isLast)) {
      size_t end = line.To;
      while (end > line.From && IsSpace(_letters[end - 1].Code)) --end;
      auto spaces = std::count_if(_letters.begin() + long(line.From), _letters.begin() + long(end),
                                  [](auto& letter) { return letter.Code == ' '; });
      // With 60 left over and 3 spaces, each grows by 20. Spaces at the end don't count, and a
      // line that is too wide is not squeezed.
      if (spaces && free > 0) wider = free / float(spaces);
    }
    for (size_t i = line.From; i < line.To; ++i) {
      auto& letter = _letters[i];
      letter.Line = number;
      letter.Size = SizeOf(letter, style);
      letter.Pen = {pen, line.Baseline};
      letter.Width = AdvanceOf(letter, style) + (letter.Code == ' ' ? wider : 0);
      if (float own = _spans[letter.Span].Monospace; own != 0) {  // in the middle of its room
        // Only the letter is shifted, not pen: an own width of 20 in a room of 30 moves it by 5.
        letter.Pen.x += (letter.Width - letter.Advance * letter.Size) / 2;
      }
      pen += letter.Width;
    }
  }

  if (style.Align & TextAlign::Midline) {
    float lowest = INFINITY, highest = -INFINITY;
    for (auto& letter : _letters) {
      auto ink = letter.Face->Look(letter.Glyph).Ink;
      if (letter.Insert >= 0 || ink.Size().y <= 0) continue;
      lowest = std::min(lowest, letter.Pen.y + ink.Min.y * letter.Size);
      highest = std::max(highest, letter.Pen.y + ink.Max.y * letter.Size);
    }
    // Without any ink, as in a text of spaces, the two stay infinite and nothing moves.
    if (lowest < highest) {
      float up = middle - (lowest + highest) / 2;
      for (auto& letter : _letters) letter.Pen.y += up;
      for (auto& line : _lines) line.Baseline += up;
    }
  }
}

}  // namespace Engine
