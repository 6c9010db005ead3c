#include "engine/text/TextMarkup.h"

#include <charconv>

#include "base/Utf8.h"

namespace Engine {

/// The next letter; the one that stands for inserts can't come from outside.
static char32_t TakeLetter(std::string_view& text) {
  char32_t letter = TakeCodePoint(text);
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
  if (text.size() == 7) digits = digits << 8 | 255;
  return Unpack(__builtin_bswap32(digits));
}

/// "0.5em" and "80%" are shares of the size, "40" is in units: below zero.
static std::optional<float> LengthFrom(std::string_view text) {
  float value = 0;
  auto [end, error] = std::from_chars(text.data(), text.end(), value);
  if (error != std::errc() || !(value >= 0 && value < 10000)) return std::nullopt;
  std::string_view unit(end, text.end());
  if (unit == "em") return value;
  if (unit == "%") return value / 100;
  return unit.empty() || unit == "px" ? std::optional(-value) : std::nullopt;
}

void TextMarkup::Parse(std::string_view text, std::string_view atlas) {
  SetPlain("");
  std::vector<Span> open[5];  // what held before each open tag, for each kind
  enum Kind { Color, Size, Bold, Mono, Link };
  auto span = [this]() -> Span& {  // what holds from here on
    auto from = std::uint32_t(Letters.size());
    if (Spans.back().From != from) {
      Spans.push_back(Spans.back());
      Spans.back().From = from;
    }
    return Spans.back();
  };
  auto take = [](Span& to, const Span& from, Kind kind) {
    switch (kind) {
      case Color: to.Color = from.Color; break;
      case Size: to.Size = from.Size; break;
      case Bold: to.IsBold = from.IsBold; break;
      case Mono: to.Monospace = from.Monospace; break;
      case Link: to.Link = from.Link; break;
    }
  };
  auto begin = [&](Kind kind) -> Span& {
    open[kind].push_back(Spans.back());
    return span();
  };
  auto end = [&](Kind kind) {
    if (open[kind].empty()) return;
    take(span(), open[kind].back(), kind);
    open[kind].pop_back();
  };

  // False: it is no tag.
  auto tag = [&](std::string_view inside) {
    auto equals = inside.find_first_of("= ");
    auto name = inside.substr(0, equals);
    auto value = equals == inside.npos ? "" : inside.substr(equals + 1);
    auto quote = value.find('"');  // also <sprite name="coin">
    if (quote != value.npos) value = value.substr(quote + 1, value.rfind('"') - quote - 1);
    if (name == "color") {
      auto color = ColorFrom(value);
      if (color) begin(Color).Color = color;
      return color.has_value();
    }
    if (name == "size" || name == "mspace" || name == "space") {
      auto length = LengthFrom(value);
      if (!length) return false;
      if (name == "size") begin(Size).Size = *length;
      if (name == "mspace") begin(Mono).Monospace = *length;
      if (name == "space") {
        Inserts.push_back({{}, *length});
        Letters += kInsert;
      }
    } else if (name == "sprite") {
      Inserts.push_back({Sprites::Find(std::string(atlas) + "[" + std::string(value) + "]")});
      Letters += kInsert;
    } else if (name == "link") {
      Links.emplace_back(value);
      begin(Link).Link = int(Links.size()) - 1;
    } else if (name == "b") {
      begin(Bold).IsBold = true;
    } else if (name == "/color") {
      end(Color);
    } else if (name == "/size") {
      end(Size);
    } else if (name == "/mspace") {
      end(Mono);
    } else if (name == "/link") {
      end(Link);
    } else if (name == "/b") {
      end(Bold);
    } else {
      return false;
    }
    return true;
  };

  while (!text.empty()) {
    if (text[0] == '<') {
      auto close = text.find('>');
      if (close != text.npos && tag(text.substr(1, close - 1))) {
        text.remove_prefix(close + 1);
        continue;
      }
    }
    Letters += TakeLetter(text);
  }
}

}  // namespace Engine
