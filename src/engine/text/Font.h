#pragma once
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {
class Catalogue;

/// A font file. All lengths are shares of the font size, so one letter picture serves every size.
class Font : public Object {
 public:
  /// The bytes stay in memory as long as the font.
  Font(std::string name, std::span<const std::uint8_t> file, Ref<const void> memory);
  ~Font() override;

  const std::string& Name() const { return _name; }
  float Ascender() const { return _ascender; }
  float Descender() const { return _descender; }  ///< below zero
  float CapHeight() const { return _capHeight; }

  std::uint32_t GlyphOf(char32_t letter);  ///< 0: the font lacks it

  struct Glyph {
    Rect Ink;  ///< from the pen on the base line; empty for a space
    Rect Uv;   ///< of Ink in the distance field
  };
  /// Draws it into the distance field when it is needed first.
  const Glyph& Look(std::uint32_t glyph);

  struct Placed {
    std::uint32_t Glyph, Letter;  ///< Letter: index of the code point
    float Advance;
    vec2 Offset;
  };
  /// Chooses and places the glyphs of a piece of text that this font has.
  void Shape(std::u32string_view text, std::vector<Placed>& out);

 private:
  struct Tools;
  void ForgetLost();
  void ShapeAny(std::u32string_view text, std::vector<Placed>& out);
  float LatinAdvance(char32_t letter, char32_t next);
  std::string _name;
  std::unique_ptr<Tools> _tools;
  float _ascender = 1, _descender = 0, _capHeight = 0.7f;
  std::vector<Glyph> _looks;
  std::vector<bool> _known;
  int _generation = 0;  // of the atlas that _known is about
  // Of the first 128 letters: their glyphs, and how far each moves the pen before each other. Numbers and names change
  // all the time; they are placed from this table.
  static constexpr size_t kLatin = 128;
  std::vector<float> _advances;
  std::uint32_t _latin[kLatin];
};

namespace Fonts {
void Add(Ref<Font> font);
Ref<Font> Load(std::string name, const std::filesystem::path& file);  ///< adds it; throws when it can't be read
/// Loads and adds fonts of the content by their keys. The first one that was ever added stands in for missing ones.
Task<> LoadAsync(Ref<Catalogue> content, std::vector<std::string> keys);
/// The font itself, or what stands in for it; none only while there is no font at all.
Ref<Font> Find(std::string_view name);
/// Fonts that are asked for letters which others lack, in this order.
void SetFallbacks(std::vector<Ref<Font>> fonts);
const std::vector<Ref<Font>>& Fallbacks();
}  // namespace Fonts

}  // namespace Engine
