/*
 * Turns a sprite or a texture into triangles within the node's bounds. Image settles the place
 * first and then draws by its mode: whole, sliced, tiled or partly filled, or a plain area without
 * a sprite. For a part it cuts a polygon along straight lines, once for a bar and twice for each
 * wedge of a round fill, and carries the texture places along with the cuts.
 */
#include "engine/ui/Image.h"

#include <glm/trigonometric.hpp>

#include "engine/scene/VectorFields.h"

namespace Engine {

void Image::SetNativeSize() {
  if (_sprite) Owner().SetSize(_sprite.Size());
}

LayoutSize Image::WantedSize(Axis axis) const {
  if (!_sprite) return {0, 0, -1};
  vec4 border = _sprite.Border();
  bool isSliced = _mode == Mode::Sliced || _mode == Mode::Tiled;
  // A framed picture wants room just for its two opposite borders, since what lies between them
  // can shrink.
  vec2 size = isSliced ? vec2(border.x + border.z, border.y + border.w) * _borderScale : _sprite.Size();
  return {0, size[int(axis)], -1};
}

Rect Image::Place() const {
  auto room = Owner().Bounds();
  if (!_preserveAspect || !_sprite || _mode == Mode::Sliced || _mode == Mode::Tiled) return room;
  vec2 picture = _sprite.Size(), size = room.Size();
  if (picture.x <= 0 || picture.y <= 0) return room;
  // The smaller scale makes both sides fit. A picture of 100 by 100 in a room of 200 by 100 keeps
  // its size, and a pivot of 0.5 leaves 50 free on either side.
  vec2 fitted = picture * std::min(size.x / picture.x, size.y / picture.y);
  vec2 corner = room.Min + (size - fitted) * Owner().Pivot();
  return {corner, corner + fitted};
}

void Image::OnFill(MeshBuilder& mesh) {
  auto place = Place();
  auto color = Pack(Color());
  auto middle = _fillCenter ? Middle::Filled : Middle::Empty;
  // Comes before the test for a missing sprite, because AddFilled has its own way to draw without
  // one.
  if (_mode == Mode::Filled) return AddFilled(mesh, place);
  bool isFrame = _mode == Mode::Sliced || _mode == Mode::Tiled;
  bool isMissing = !_sprite || (isFrame && _sprite.Info().Width <= 1);  // of a damaged atlas; words may stand on it
  if (isMissing) return mesh.Plain(place, color);
  switch (_mode) {
    case Mode::Sliced: return AddSliced(mesh, _sprite, place, color, _borderScale, middle);
    case Mode::Tiled: return AddTiled(mesh, _sprite, place, color, _borderScale, middle);
    default: return AddSprite(mesh, _sprite, place, color);
  }
}

namespace {
struct Corner {
  vec2 At, Uv;  // At: as shares of the picture
};
using Polygon = std::vector<Corner>;

// Keeps what lies to the left of the line through the point.
Polygon CutAlong(const Polygon& shape, vec2 point, vec2 direction) {
  // The cross product: above 0 to the left of the line, 0 on it, below 0 to the right.
  auto side = [&](const Corner& corner) {
    vec2 to = corner.At - point;
    return direction.x * to.y - direction.y * to.x;
  };
  Polygon kept;
  for (size_t i = 0; i < shape.size(); ++i) {
    auto &a = shape[i], &b = shape[(i + 1) % shape.size()];
    float sideA = side(a), sideB = side(b);
    if (sideA >= 0) kept.push_back(a);
    if ((sideA < 0) == (sideB < 0)) continue;
    // The signs differ here, so the divisor can't be 0. With sides 1 and -3 the cut lies a quarter
    // of the way from a to b.
    float share = sideA / (sideA - sideB);
    kept.push_back({glm::mix(a.At, b.At, share), glm::mix(a.Uv, b.Uv, share)});
  }
  return kept;
}
}  // namespace

void Image::AddFilled(MeshBuilder& mesh, const Rect& place) const {
  if (_fillAmount <= 0) return;
  Rect drawn{{0, 0}, {1, 1}}, uv{MeshBuilder::kPlainUv, MeshBuilder::kPlainUv};
  if (_sprite) {
    // The drawn part is given as shares of the sprite's full size, so the fill amount counts any
    // margin around it too.
    drawn = {_sprite.Drawn().Min / _sprite.Size(), _sprite.Drawn().Max / _sprite.Size()};
    uv = _sprite.Uv();
    mesh.Picture = _sprite.Page();
  }
  const Polygon whole{{drawn.Min, uv.Min},
                      {{drawn.Max.x, drawn.Min.y}, {uv.Max.x, uv.Min.y}},
                      {drawn.Max, uv.Max},
                      {{drawn.Min.x, drawn.Max.y}, {uv.Min.x, uv.Max.y}}};
  auto color = Pack(Color());
  // Draws a fan from the first corner: four corners give the triangles 0 1 2 and 0 2 3. This needs
  // a convex shape, which a rectangle stays however often it is cut. An empty shape adds nothing.
  auto add = [&](const Polygon& shape) {
    int first = -1, before = -1;
    for (auto& corner : shape) {
      vec2 at = place.Min + corner.At * place.Size();
      int now = mesh.Add({vec3(at, 0), corner.Uv, color, _sprite ? Brush{} : MeshBuilder::kPlain});
      if (first < 0) {
        first = now;
      } else if (before != first) {
        mesh.Triangle(first, before, now);
      }
      before = now;
    }
  };
  if (_fillAmount >= 1) return add(whole);

  float amount = _fillAmount;
  if (_fill == Fill::Horizontal || _fill == Fill::Vertical) {
    bool isAcross = _fill == Fill::Horizontal;
    // An amount of 0.35 keeps what lies before 0.35; reversed, the edge moves to 0.65 and the
    // turned line keeps what lies after it.
    float edge = _fillReversed ? 1 - amount : amount;
    vec2 up = isAcross ? vec2(0, 1) : vec2(-1, 0);  // to its left lies the start
    return add(CutAlong(whole, vec2(edge), _fillReversed ? -up : up));
  }

  // A fan of wedges, each at most a quarter, in the direction of the clock. Angles count from the left.
  struct {
    vec2 Center;
    float Start, Range;
  } const kinds[] = {{{0, 0}, 90, 90}, {{0.5f, 0}, 0, 180}, {{0.5f, 0.5f}, 90, 360}};
  // Relies on the three radial kinds standing together at the end of Fill, in the order of this
  // table.
  auto& kind = kinds[int(_fill) - int(Fill::Radial90)];
  // Radial360 at 0.35 sweeps 126 degrees, from 90 to 216; reversed it goes from 324 to 450 and so
  // ends at the same upward line.
  float sweep = kind.Range * amount, from = kind.Start + (_fillReversed ? kind.Range - sweep : 0), end = from + sweep;
  auto direction = [](float degrees) {
    float angle = glm::radians(180 - degrees);
    return vec2(std::cos(angle), std::sin(angle));
  };
  for (; from < end; from += 90) {
    // The first cut keeps what comes clockwise after the starting line, the second what comes
    // before the end. Two cuts can't leave more than half a turn, so longer sweeps are put
    // together from quarters.
    auto wedge = CutAlong(whole, kind.Center, -direction(from));
    add(CutAlong(wedge, kind.Center, direction(std::min(end, from + 90))));
  }
}

void Image::Describe(Fields<Image>& f) {
  f.Base<Graphic>();
  f("picture", &Image::_sprite);
  f("mode", &Image::_mode);
  f("preserveAspect", &Image::_preserveAspect);
  f("fillCenter", &Image::_fillCenter);
  f("borderScale", &Image::_borderScale);
  f("fill", &Image::_fill);
  f("fillAmount", &Image::_fillAmount);
  f("fillReversed", &Image::_fillReversed);
  f("stopsTouches", &Image::StopsTouches);
}

void RawImage::SetPicture(Ref<Texture> texture) {
  _texture = std::move(texture);
  // Done without comparing, unlike in the setters of Image, so setting the same texture again
  // marks it stale too.
  MarkStale();
}

void RawImage::OnFill(MeshBuilder& mesh) {
  auto color = Pack(Color());
  if (!_texture) return mesh.Plain(Owner().Bounds(), color);
  mesh.Picture = _texture;
  Rect uv{{_uv.Min.x, 1 - _uv.Min.y}, {_uv.Max.x, 1 - _uv.Max.y}};  // textures begin with their upper row
  mesh.Quad(Owner().Bounds(), uv, color);
}

void RawImage::Describe(Fields<RawImage>& f) {
  f.Base<Graphic>();
  f("stopsTouches", &RawImage::StopsTouches);
}

}  // namespace Engine
