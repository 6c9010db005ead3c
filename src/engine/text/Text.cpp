/*
 * Shows a string as a mesh of letters with an optional shadow and outline, and tells layout how
 * much room it wants. Changes only mark things as outdated: the markup is read and the text handed
 * to the layout again at the next need, and the letters are arranged when the mesh is filled.
 * Filling also renews the list of characters that links are looked up in, so whoever asks for that
 * list has the mesh made first.
 */
#include "engine/text/Text.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/VectorFields.h"
#include "engine/text/GlyphAtlas.h"

namespace Engine {

// These names are what tree files contain, and reading throws on a name it doesn't know: renaming
// one here breaks existing texts.
void Text::Describe(Fields<Text>& f) {
  f.Base<SortedGraphic>();
  f("text", &Text::_text);
  f("font", &Text::_font);
  f("tags", &Text::_tags);
  f("spriteAtlas", &Text::_atlas, Write::NotZero);
  f("fontSize", &Text::_fontSize);
  f("align", &Text::_align);
  f("wraps", &Text::_wraps);
  f("lineSpacing", &Text::_lineSpacing, Write::NotZero);
  f("wordSpacing", &Text::_wordSpacing, Write::NotZero);
  f("autoSize", &Text::_autoSize, Write::NotZero);
  f("smallestSize", &Text::_smallest);
  f("largestSize", &Text::_largest);
  f("outlineWidth", &Text::_outlineWidth, Write::NotZero);
  f("outlineColor", &Text::_outlineColor);
  f("shadowOffset", &Text::_shadowOffset, Write::NotZero);
  f("shadowSoftness", &Text::_shadowSoftness, Write::NotZero);
  f("shadowColor", &Text::_shadowColor, Write::NotZero);
}

void WorldText::Describe(Fields<WorldText>& f) { f.Base<Text>(); }

void Text::SetAutoSize(bool on, float smallest, float largest) {
  Set(_autoSize, on);
  Set(_smallest, smallest);
  Set(_largest, largest);
}

void Text::SetOutline(float width, vec4 color) {
  _outlineWidth = width;
  _outlineColor = color;
  MarkStale();
}

void Text::SetShadow(vec2 offset, vec4 color, float softness) {
  _shadowOffset = offset;
  _shadowColor = color;
  _shadowSoftness = softness;
  MarkStale();
}

void Text::OnFieldsApplied() {
  SortedGraphic::OnFieldsApplied();
  // Fields are written straight into the members, past the setters, so what was shaped before may
  // no longer fit.
  Changed();
}

void Text::Changed() {
  _isShaped = false;
  MarkStale();
  auto* node = OwnerLink().Get();
  // Without a node there is no layout to wake; the marks set above are enough.
  if (!node) return;
  // Only where something lays out by the size of this text does layout have to run.
  auto arranges = [this](const Node* at) {
    return at && std::ranges::any_of(at->Components(),
                                     [this](auto& part) { return part.get() != this && part->AsLayoutPart(); });
  };
  if (arranges(node) || arranges(node->Parent())) node->Touch(Change::Layout);
}

TextLayout& Text::Shaped() {
  if (!_isShaped) {
    _isShaped = true;
    static TextMarkup markup;  // keeps its memory
    if (!_tags || _text.find('<') == _text.npos) {
      markup.SetPlain(_text);
    } else {
      markup.Parse(_text, _atlas);
    }
    // The markup is shared by all texts and overwritten by the next one, so the links are copied
    // out.
    _links = markup.Links;
    _layout.SetText(markup, Fonts::Find(_font));
  }
  return _layout;
}

vec2 Text::PreferredSize(float width) {
  auto style = Style();
  // Asks for the room in which the largest size would fit; FitSize shrinks the letters if less is
  // given.
  if (_autoSize) style.Size = _largest;
  return Shaped().Measure(style, width);
}

void Text::Measure(Axis axis) {
  // The height depends on the width the node has by now, so the horizontal axis has to be settled
  // before the vertical one is measured.
  float width = axis == Axis::Horizontal ? 0 : Owner().Size().x;
  _wanted[int(axis)] = PreferredSize(width)[int(axis)];
}

// ---- the mesh

void Text::FitSize(vec2 room) {
  auto style = Style();
  auto fits = [&](float size) {
    style.Size = size;
    vec2 needed = _layout.Measure(style, room.x);
    return needed.x <= room.x + 0.1f && needed.y <= room.y + 0.1f;
  };
  _fontSize = _largest;
  if (fits(_largest)) return;
  float low = _smallest, high = _largest;
  while (high - low > 0.25f) {
    float middle = (low + high) / 2;
    (fits(middle) ? low : high) = middle;
  }
  _fontSize = low;
}

/// The letters once: themselves, or what lies below them.
struct Text::Layer {
  vec4 Color;
  vec2 Offset{0};
  float Wider = 0;  ///< as a share of the font size
  float Softness = 0;
  bool IsFace = false;
};

/// How much of the distance field around a letter its own picture needs; the rest is for outlines.
static constexpr float kFaceMargin = 4;

void Text::AddLayer(MeshBuilder& mesh, const Layer& layer) {
  // A plain face needs no wide border, so (8 - 4) / 64 = 0.0625 of the font size is cut from each
  // side and neighbouring letters overlap less. Outlines and soft shadows need the whole field.
  float trimmed = layer.Wider > 0 || layer.Softness > 0 ? 0 : (kFieldMargin - kFaceMargin) / kFieldSize;
  for (size_t i = 0; i < _layout.Letters().size(); ++i) {
    auto& letter = _layout.Letters()[i];
    // Both lists run in parallel: OnFill makes one character per letter just before the layers.
    auto& character = _characters[i];
    if (letter.Insert >= 0) {
      auto& sprite = _layout.InsertOf(letter).Picture;
      // Pictures have neither shadow nor outline. They keep their own colours and take only the
      // alpha of the text.
      if (!sprite || !layer.IsFace) continue;
      character.FirstVertex = int(mesh.Vertices.size());
      AddSprite(mesh, sprite, character.Place, Pack({1, 1, 1, layer.Color.a}));
      continue;
    }
    auto& look = letter.Face->Look(letter.Glyph);
    vec2 size = look.Ink.Size();
    if (size.x <= 0 || letter.Code <= ' ') continue;
    auto& span = _layout.SpanOf(letter);
    // A colour from the markup replaces that of the face but still fades with the text; shadows
    // and outlines ignore it.
    vec4 color = layer.IsFace && span.Color ? *span.Color * vec4(1, 1, 1, layer.Color.a) : layer.Color;
    float wider = layer.Wider + (span.IsBold ? TextLayout::kBolder / 2 : 0);
    float fieldUnit = kFieldSize * kFieldSlope;  // of the field's values, for a whole font size
    // The field changes by 64 * 0.0625 = 4 over a whole font size, so an outline of 0.05 moves the
    // edge from 0.5 to 0.3. The limit keeps it above 0, the value of everything out of the field's
    // reach.
    auto paint = Brush::InField(std::max(0.5f - wider * fieldUnit, 0.03f), layer.Softness * fieldUnit);
    if (layer.IsFace) character.FirstVertex = int(mesh.Vertices.size());
    // `cut` is the trimmed border as a share of the picture, in Uv: for a letter 0.5 wide, 0.0625
    // is an eighth of its Uv width.
    vec2 pen = letter.Pen + (letter.Offset + layer.Offset) * letter.Size, cut = trimmed * look.Uv.Size() / size;
    mesh.Quad({pen + (look.Ink.Min + trimmed) * letter.Size, pen + (look.Ink.Max - trimmed) * letter.Size},
              {look.Uv.Min + cut, look.Uv.Max - cut}, Pack(color), paint);
  }
}

/// For shaders, in Uv1: where a corner of a letter lies across the text and up its line, and 1 for "is a letter's
/// face".
static void MapFace(MeshBuilder& mesh, const std::vector<Text::Character>& characters) {
  float left = std::numeric_limits<float>::max(), right = -left;
  for (auto& each : characters) {
    left = std::min(left, each.Place.Min.x);
    right = std::max(right, each.Place.Max.x);
  }
  // Shadow and outline vertices keep 0 and so aren't taken for a face.
  mesh.Uv1.assign(mesh.Vertices.size(), vec4(0));
  for (auto& each : characters) {
    if (each.FirstVertex < 0 || each.Code == TextMarkup::kInsert) continue;
    // Across, the scale is the whole text; upwards, it is the letter's own line. In a text from 0
    // to 200 a corner at 50 gets x = 0.25.
    vec2 from(left, each.Place.Min.y), size(right - left, each.Place.Size().y);
    for (auto i = size_t(each.FirstVertex); i < size_t(each.FirstVertex) + 4; ++i) {
      mesh.Uv1[i] = vec4((vec2(mesh.Vertices[i].Position) - from) / size, 1, 0);
    }
  }
}

void Text::OnFill(MeshBuilder& mesh) {
  auto& layout = Shaped();
  auto room = Owner().Bounds();
  if (_autoSize) FitSize(room.Size());
  layout.Arrange(Style(), room);

  _characters.clear();
  for (auto& letter : layout.Letters()) {
    auto& line = layout.Lines()[size_t(letter.Line)];
    float low = line.Baseline - line.Descent, high = line.Baseline + line.Ascent;
    if (letter.Insert >= 0) {  // a picture stands in the middle of the capital letters
      float middle = line.Baseline + letter.Face->CapHeight() * letter.Size / 2;
      low = middle - TextLayout::kInsertHeight * letter.Size / 2;
      high = middle + TextLayout::kInsertHeight * letter.Size / 2;
    }
    // The -1 stays for letters that get no vertices, such as spaces; AddLayer puts in the real
    // index.
    _characters.push_back({letter.Code,
                           letter.Line,
                           -1,
                           letter.Size,
                           {{letter.Pen.x, low}, {letter.Pen.x + letter.Width, high}},
                           layout.SpanOf(letter).Link});
  }

  vec4 color = Color();
  auto faded = [&](vec4 other) { return other * vec4(1, 1, 1, color.a); };
  // From back to front, since later quads cover earlier ones. The shadow gets the outline's width,
  // so that it is the shadow of the outlined letter.
  if (_shadowColor.a > 0) AddLayer(mesh, {faded(_shadowColor), _shadowOffset, _outlineWidth, _shadowSoftness});
  if (_outlineWidth > 0) AddLayer(mesh, {faded(_outlineColor), vec2(0), _outlineWidth});
  AddLayer(mesh, {color, vec2(0), 0, 0, true});
  if (CurrentMaterial() && !CurrentMaterial()->IsCommon()) MapFace(mesh, _characters);
  Filled(*this);
}

const std::vector<Text::Character>& Text::Characters() {
  // The characters are renewed only in OnFill, so the mesh is asked for before they are handed
  // out.
  Mesh();
  return _characters;
}

std::optional<std::string> Text::LinkAt(vec2 point) {
  for (auto& character : Characters()) {
    if (character.Link >= 0 && character.Place.Contains(point)) return _links[size_t(character.Link)];
  }
  return std::nullopt;
}

}  // namespace Engine
