/*
 * Loads font files and tells which glyph stands for a letter, what it looks like in the distance
 * field and where it goes in a line. HarfBuzz chooses and places the glyphs, FreeType draws them,
 * both from the same bytes in memory. Pictures and the advances of letter pairs below 128 are
 * worked out at first need and kept; the pictures are forgotten when the atlas changes its
 * generation. A file-wide table holds the fonts by name.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include FT_FREETYPE_H

#include <cmath>
#include <map>

#include "base/Errors.h"
#include "base/Files.h"
#include "engine/content/Catalogue.h"
#include "engine/text/GlyphAtlas.h"

namespace Engine {

/// Shared by all fonts: the last one ends it.
static Ref<FT_LibraryRec_> Library() {
  // Only a weak reference stays here, so the library ends with its last font and is set up again
  // for the next one.
  static Weak<FT_LibraryRec_> library;
  auto current = library.lock();
  if (!current) {
    FT_Library made;
    if (FT_Init_FreeType(&made)) throw Error("Fonts can't be drawn.");
    library = current = Ref<FT_LibraryRec_>(made, FT_Done_FreeType);
  }
  return current;
}

struct Font::Tools {
  Ref<const void> Memory;
  Ref<FT_LibraryRec_> Shared = Library();
  hb_font_t* Shaping = nullptr;
  hb_buffer_t* Buffer = hb_buffer_create();
  FT_Face Drawing = nullptr;
  float Unit = 1;  // of the font's own units

  // The body runs before the members go, so the face ends while the library and the file's bytes
  // are still there. It also runs when the constructor of Font throws; Shaping is then still null,
  // which HarfBuzz accepts.
  ~Tools() {
    hb_buffer_destroy(Buffer);
    hb_font_destroy(Shaping);
    if (Drawing) FT_Done_Face(Drawing);
  }
};

Font::Font(std::string name, std::span<const std::uint8_t> file, Ref<const void> memory)
    : _name(std::move(name)), _tools(std::make_unique<Tools>()) {
  _tools->Memory = std::move(memory);
  if (FT_New_Memory_Face(_tools->Shared.get(), file.data(), long(file.size()), 0, &_tools->Drawing)) {
    throw Error(_name + " is no font.");
  }
  // 64 * 2 = 128 pixels: the letters are drawn at twice the size of the field they end up in.
  FT_Set_Pixel_Sizes(_tools->Drawing, 0, kFieldSize * kFieldDetail);

  auto* blob = hb_blob_create(reinterpret_cast<const char*>(file.data()), unsigned(file.size()),
                              HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  auto* face = hb_face_create(blob, 0);
  _tools->Shaping = hb_font_create(face);
  // A new HarfBuzz font measures in the font's own units. With 1000 units to the font size, an
  // advance of 500 becomes 0.5.
  _tools->Unit = 1 / float(hb_face_get_upem(face));
  // The font holds its own reference to the face, and the face one to the blob, so both can be let
  // go here.
  hb_face_destroy(face);
  hb_blob_destroy(blob);

  hb_font_extents_t extents;
  hb_font_get_h_extents(_tools->Shaping, &extents);
  _ascender = float(extents.ascender) * _tools->Unit;
  _descender = float(extents.descender) * _tools->Unit;
  hb_position_t height;
  hb_ot_metrics_get_position_with_fallback(_tools->Shaping, HB_OT_METRICS_TAG_CAP_HEIGHT, &height);
  _capHeight = float(height) * _tools->Unit;

  _looks.resize(size_t(_tools->Drawing->num_glyphs));
  _known.resize(_looks.size());
  // NAN marks a pair that wasn't measured yet. The row is the letter, the column the one after it;
  // column 0 stands for the end of the text.
  _advances.resize(kLatin * kLatin, NAN);
  for (char32_t letter = 0; letter < kLatin; ++letter) {
    _latin[letter] = 0;
    hb_font_get_nominal_glyph(_tools->Shaping, letter, &_latin[letter]);
  }
}

Font::~Font() = default;

std::uint32_t Font::GlyphOf(char32_t letter) {
  if (letter < kLatin) return _latin[letter];
  std::uint32_t glyph = 0;
  hb_font_get_nominal_glyph(_tools->Shaping, letter, &glyph);
  return glyph;
}

// After the atlas began anew everything has to be drawn again.
void Font::ForgetLost() {
  int generation = GlyphAtlas::Current().Generation();
  if (std::exchange(_generation, generation) != generation) _known.assign(_known.size(), false);
}

const Font::Glyph& Font::Look(std::uint32_t glyph) {
  ForgetLost();
  auto& look = _looks[glyph];
  if (_known[glyph]) return look;
  // A glyph without a picture, or one that can't be drawn, stays empty and still counts as known,
  // so it isn't tried again each time.
  look = {};
  if (FT_Load_Glyph(_tools->Drawing, glyph, FT_LOAD_NO_HINTING) == 0 &&
      FT_Render_Glyph(_tools->Drawing->glyph, FT_RENDER_MODE_NORMAL) == 0) {
    auto& slot = *_tools->Drawing->glyph;
    auto& bitmap = slot.bitmap;
    if (bitmap.width) {
      ivec2 size(bitmap.width, bitmap.rows);
      auto cover = std::span(bitmap.buffer, size_t(bitmap.pitch) * size_t(size.y));
      DistanceField field(cover, size, size_t(bitmap.pitch));
      look.Uv = GlyphAtlas::Current().Add(field);
      // From pixels of the drawing to shares of the font size. With left 4, top 90 and 92 rows the
      // corner is (4, -2) / 2 - 8 = (-6, -9) field pixels, and divided by 64 about (-0.09, -0.14).
      vec2 corner = vec2(slot.bitmap_left, slot.bitmap_top - size.y) / float(kFieldDetail) - float(kFieldMargin);
      look.Ink = {corner / float(kFieldSize), (corner + vec2(field.Size)) / float(kFieldSize)};
    }
  }
  // Add may itself have begun the atlas anew, and then all glyphs known so far are lost. This has
  // to come before the new one is marked, or it would be forgotten too.
  ForgetLost();
  _known[glyph] = true;
  return look;
}

float Font::LatinAdvance(char32_t letter, char32_t next) {
  auto& advance = _advances[letter * kLatin + next];
  if (std::isnan(advance)) {
    std::vector<Placed> placed;
    char32_t pair[]{letter, next};
    // Shaped together with its neighbour, so that the advance includes the kerning between the
    // two; the last letter of a text is shaped alone.
    ShapeAny({pair, next ? 2ul : 1ul}, placed);
    advance = placed[0].Advance;
  }
  return advance;
}

void Font::Shape(std::u32string_view text, std::vector<Placed>& out) {
  // One letter from 128 on sends the whole piece through HarfBuzz. Otherwise "AV" takes two
  // entries of the table: A before V, and V before the end. Either way the glyphs are appended to
  // what `out` already holds.
  if (std::ranges::any_of(text, [](char32_t letter) { return letter >= kLatin; })) return ShapeAny(text, out);
  for (size_t i = 0; i < text.size(); ++i) {
    float advance = LatinAdvance(text[i], i + 1 < text.size() ? text[i + 1] : 0);
    out.push_back({_latin[text[i]], std::uint32_t(i), advance, vec2(0)});
  }
}

void Font::ShapeAny(std::u32string_view text, std::vector<Placed>& out) {
  auto* buffer = _tools->Buffer;
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(text.data()), int(text.size()), 0, -1);
  hb_buffer_guess_segment_properties(buffer);
  // Letters stay apart, so that each can be moved and coloured.
  static const hb_feature_t kNoLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)};
  hb_shape(_tools->Shaping, buffer, &kNoLigatures, 1);
  unsigned count = 0;
  auto* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  auto* places = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    // For UTF-32 text the cluster is the index of the code point, which is what Letter promises.
    // Right-to-left text comes in the order of display, so these indices can fall.
    out.push_back({glyphs[i].codepoint, glyphs[i].cluster, float(places[i].x_advance) * _tools->Unit,
                   vec2(places[i].x_offset, places[i].y_offset) * _tools->Unit});
  }
}

// ---- by name

static std::map<std::string, Ref<Font>, std::less<>>& AllFonts() {
  static std::map<std::string, Ref<Font>, std::less<>> fonts;
  return fonts;
}
static Ref<Font> gFirstFont;
static std::vector<Ref<Font>> gFallbacks;

void Fonts::Add(Ref<Font> font) {
  if (!gFirstFont) gFirstFont = font;
  AllFonts()[font->Name()] = font;
}

Ref<Font> Fonts::Load(std::string name, const std::filesystem::path& file) {
  auto read = Files::Read(file);
  if (!read) throw Error("There is no font " + file.string());
  // The bytes move to their final place before the span is taken; the font then shares ownership
  // of them.
  auto bytes = std::make_shared<std::string>(std::move(*read));
  auto font = std::make_shared<Font>(
      std::move(name), std::span(reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()), bytes);
  Add(font);
  return font;
}

Ref<Font> Fonts::Find(std::string_view name) {
  auto found = AllFonts().find(name);
  return found != AllFonts().end() ? found->second : gFirstFont;
}

// Content and keys are taken by value: they have to outlive each wait inside the coroutine.
Task<> Fonts::LoadAsync(Ref<Catalogue> content, std::vector<std::string> keys) {
  for (auto& key : keys) {
    auto use = content->Load<FileData>(key);
    auto file = co_await use;
    Add(std::make_shared<Font>(key, file->Bytes(), file));
  }
}

void Fonts::SetFallbacks(std::vector<Ref<Font>> fonts) { gFallbacks = std::move(fonts); }
const std::vector<Ref<Font>>& Fonts::Fallbacks() { return gFallbacks; }

}  // namespace Engine
