/*
 * Takes a string with tags apart into letters, spans, inserts and link ids. Read goes through the
 * text once: a piece that starts with '<' is tried as a tag, and if TakeTag refuses it, the '<'
 * becomes a letter and reading goes on behind it. Open and Close change the last span, or start a
 * new one where letters have come in between; _open keeps what held before each open tag. There
 * must be a span to start from, so Parse begins with SetPlain.
 */
#include "engine/text/TextMarkup.h"

#include <algorithm>
#include <charconv>

#include "base/Utf8.h"

namespace Engine {

/// The next letter; the one that stands for inserts can't come from outside.
static char32_t TakeLetter(std::string_view& text) {
  char32_t letter = TakeCodePoint(text);
  // Each kInsert among the letters needs its entry in Inserts; one that came with the text would
  // shift the pairing or reach past the end.
  return letter == TextMarkup::kInsert ? kReplacementCharacter : letter;
}

void TextMarkup::SetPlain(std::string_view text) {
  Letters.clear();
  Inserts.clear();
  Links.clear();
  Spans.assign(1, {});
  while (!text.empty()) Letters += TakeLetter(text);
}

static std::optional<vec4> ColorFrom(std::string_view text) {
  static constexpr std::pair<std::string_view, PackedColor> kNames[]{
      {"black", 0xFF000000},  {"blue", 0xFFFF0000}, {"green", 0xFF008000}, {"orange", 0xFF0080FF},
      {"purple", 0xFFF020A0}, {"red", 0xFF0000FF},  {"white", 0xFFFFFFFF}, {"yellow", 0xFF00FFFF},
  };
  for (auto& [name, color] : kNames) {
    if (text == name) return Unpack(color);
  }
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
  PackedColor digits = 0;
  if (std::from_chars(text.data() + 1, text.end(), digits, 16).ptr != text.end()) return std::nullopt;
  // The names above hold red in the lowest byte, while the digits put it into the highest, hence
  // the swap: "#b8334a" becomes B8334AFF and then FF4A33B8.
  if (text.size() == 7) digits = digits << 8 | 255;
  return Unpack(__builtin_bswap32(digits));
}

/// "0.5em" and "80%" are shares of the size, "40" is in units: below zero.
static std::optional<float> LengthFrom(std::string_view text) {
  float value = 0;
  auto [end, error] = std::from_chars(text.data(), text.end(), value);
  // Written as a negated range so that nan, which from_chars accepts, fails as well.
  if (error != std::errc() || !(value >= 0 && value < 10000)) return std::nullopt;
  std::string_view unit(end, text.end());
  if (unit == "em") return value;
  if (unit == "%") return value / 100;
  return unit.empty() || unit == "px" ? std::optional(-value) : std::nullopt;
}

namespace {
/// Reads a text with tags. What a tag says holds until the tag that closes it.
class MarkupReader {
 public:
  MarkupReader(TextMarkup& markup, std::string_view atlas) : _markup(markup), _atlas(atlas) {}

  void Read(std::string_view text) {
    while (!text.empty()) {
      auto end = text[0] == '<' ? text.find('>') : text.npos;
      if (end != text.npos && TakeTag(text.substr(1, end - 1))) {
        text.remove_prefix(end + 1);
      } else {
        _markup.Letters += TakeLetter(text);
      }
    }
  }

 private:
  using Span = TextMarkup::Span;
  // Restore puts back one field only, so tags may close in another order than they were opened:
  // closing b inside a color that was opened later leaves the colour as it is.
  struct Style {
    std::string_view Tag;
    void (*Restore)(Span& span, const Span& before);
  };
  static constexpr Style kStyles[] = {
      {"color", [](Span& span, const Span& before) { span.Color = before.Color; }},
      {"size", [](Span& span, const Span& before) { span.Size = before.Size; }},
      {"b", [](Span& span, const Span& before) { span.IsBold = before.IsBold; }},
      {"mspace", [](Span& span, const Span& before) { span.Monospace = before.Monospace; }},
      {"link", [](Span& span, const Span& before) { span.Link = before.Link; }},
  };

  /// False: it is no tag.
  bool TakeTag(std::string_view tag) {
    auto nameEnd = tag.find_first_of("= ");
    auto name = tag.substr(0, nameEnd);
    auto value = nameEnd == tag.npos ? "" : tag.substr(nameEnd + 1);
    auto quote = value.find('"');  // also <sprite name="coin">
    // A quote without its partner makes the length wrap around to npos, and the value runs to the
    // end of the tag.
    if (quote != value.npos) value = value.substr(quote + 1, value.rfind('"') - quote - 1);
    return name.starts_with('/') ? Close(name.substr(1)) : Open(name, value);
  }

  bool Open(std::string_view name, std::string_view value) {
    if (name == "b") {
      Begin(name).IsBold = true;
    } else if (name == "link") {
      _markup.Links.emplace_back(value);
      Begin(name).Link = int(_markup.Links.size()) - 1;
    } else if (name == "sprite") {
      Insert({Sprites::Find(std::string(_atlas) + "[" + std::string(value) + "]")});
    } else if (name == "color") {
      auto color = ColorFrom(value);
      // Checked before Begin: a refused tag must leave the spans and _open as they were.
      if (color) Begin(name).Color = color;
      return color.has_value();
    } else if (name == "size" || name == "mspace" || name == "space") {
      auto length = LengthFrom(value);
      if (!length) return false;
      if (name == "size") Begin(name).Size = *length;
      if (name == "mspace") Begin(name).Monospace = *length;
      if (name == "space") Insert({{}, *length});
    } else {
      return false;
    }
    return true;
  }

  bool Close(std::string_view name) {
    auto* style = std::ranges::find(kStyles, name, &Style::Tag);
    if (style == std::end(kStyles)) return false;
    auto& open = _open[style - kStyles];
    // A closing tag with nothing to close is swallowed, not shown as text.
    if (open.empty()) return true;
    style->Restore(SpanFromHere(), open.back());
    open.pop_back();
    return true;
  }

  /// What holds from here on, to be changed. The tag has a style.
  Span& Begin(std::string_view tag) {
    // _open runs parallel to kStyles. The copy is taken before the caller changes the span, so
    // Close can go back to it.
    _open[std::ranges::find(kStyles, tag, &Style::Tag) - kStyles].push_back(_markup.Spans.back());
    return SpanFromHere();
  }
  Span& SpanFromHere() {
    auto& spans = _markup.Spans;
    auto from = std::uint32_t(_markup.Letters.size());
    // Tags without a letter between them share one span, so each span starts behind the one
    // before. From counts letters, inserts included, not bytes.
    if (spans.back().From != from) {
      spans.push_back(spans.back());
      spans.back().From = from;
    }
    return spans.back();
  }
  void Insert(TextMarkup::Insert insert) {
    _markup.Inserts.push_back(std::move(insert));
    _markup.Letters += TextMarkup::kInsert;
  }

  TextMarkup& _markup;
  std::string_view _atlas;
  std::vector<Span> _open[std::size(kStyles)];  // what held before each open tag, for each style
};
}  // namespace

void TextMarkup::Parse(std::string_view text, std::string_view atlas) {
  SetPlain("");
  MarkupReader(*this, atlas).Read(text);
}

}  // namespace Engine
