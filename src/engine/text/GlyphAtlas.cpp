/*
 * Turns the picture of a letter into a distance field and packs these fields into one shared
 * texture. For each pixel of the enlarged drawing it finds the distance to the shape and to what
 * lies around it, and averages the difference down to the field's size. The atlas fills rows from
 * left to right; when a field no longer fits it starts an empty texture and raises its generation,
 * from which fonts learn that their places are gone.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/Window.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"

namespace Engine {

// 0.5 / 8 = 0.0625 per pixel: a place 8 pixels outside the edge has just fallen to 0, so the field
// fades out exactly at its border.
static_assert(kFieldSlope == 0.5f / kFieldMargin);

namespace {
constexpr float kFar = 1e6f;  // squared; beyond every real distance

/// The squared distance of every pixel to the nearest one with value 0, where other values are squared distances that
/// are known already. Rows first, then columns, by the lower envelope of parabolas.
class DistanceTransform {
 public:
  explicit DistanceTransform(ivec2 size) {
    auto longest = size_t(std::max(size.x, size.y));
    _values.resize(longest);
    _at.resize(longest);
    // Each parabola is the lowest between two bounds, so there is one bound more than parabolas.
    _bounds.resize(longest + 1);
  }
  void Run(std::vector<float>& grid, ivec2 size) {
    // One direction after the other is enough: the second pass takes the squared distances of the
    // first as starting heights, which adds up to dx * dx + dy * dy.
    for (int x = 0; x < size.x; ++x) Line(&grid[size_t(x)], size.y, size_t(size.x));
    for (int y = 0; y < size.y; ++y) Line(&grid[size_t(y) * size_t(size.x)], size.x, 1);
  }

 private:
  void Line(float* line, int length, size_t step) {
    for (int i = 0; i < length; ++i) _values[size_t(i)] = line[size_t(i) * step];
    // Needs a < b. With value 0 at both 0 and 4 they meet at 16 / 8 = 2, halfway; with 8 at place
    // 4 they meet at 24 / 8 = 3, as the higher one wins later.
    auto meet = [&](int a, int b) {  // where the parabola of b becomes the lower one
      float valueA = _values[size_t(a)] + float(a * a), valueB = _values[size_t(b)] + float(b * b);
      return (valueB - valueA) / float(2 * (b - a));
    };
    size_t last = 0;
    _at[0] = 0;
    _bounds[0] = -kFar;
    _bounds[1] = kFar;
    for (int i = 1; i < length; ++i) {
      // If the new parabola takes over before the last one's stretch even begins, the last is
      // nowhere the lowest and is dropped.
      float from = meet(_at[last], i);
      while (last > 0 && from <= _bounds[last]) from = meet(_at[--last], i);
      if (from <= _bounds[last]) {
        _at[last] = i;
      } else {
        _at[++last] = i;
        _bounds[last] = from;
      }
      _bounds[last + 1] = kFar;
    }
    // Places and bounds both rise, so this only moves forward and the line takes linear time.
    size_t lowest = 0;
    for (int i = 0; i < length; ++i) {
      while (_bounds[lowest + 1] < float(i)) ++lowest;
      int distance = i - _at[lowest];
      line[size_t(i) * step] = _values[size_t(_at[lowest])] + float(distance * distance);
    }
  }

 private:
  std::vector<float> _values, _bounds;
  std::vector<int> _at;
};
}  // namespace

DistanceField::DistanceField(std::span<const std::uint8_t> cover, ivec2 size, size_t rowLength)
    : Size((size + kFieldDetail - 1) / kFieldDetail + 2 * kFieldMargin) {
  ivec2 whole = Size * kFieldDetail;
  size_t count = size_t(whole.x) * size_t(whole.y);
  std::vector<float> outside(count, kFar), inside(count, 0);
  // The shape's lower left corner lies at the margin.
  int left = kFieldMargin * kFieldDetail, top = whole.y - kFieldMargin * kFieldDetail - size.y;
  for (int y = 0; y < size.y; ++y) {
    for (int x = 0; x < size.x; ++x) {
      float part = float(cover[size_t(y) * rowLength + size_t(x)]) / 255;
      if (part == 0) continue;
      size_t at = size_t(y + top) * size_t(whole.x) + size_t(x + left);
      // A cover of 0.25 puts the pixel's middle 0.25 outside, so `outside` gets 0.0625 and
      // `inside` 0; with 0.75 it is the other way round.
      float toEdge = 0.5f - part;  // on the edge the cover itself tells the distance
      outside[at] = part == 1 ? 0 : std::pow(std::max(toEdge, 0.f), 2.f);
      inside[at] = part == 1 ? kFar : std::pow(std::max(-toEdge, 0.f), 2.f);
    }
  }
  DistanceTransform transform(whole);
  transform.Run(outside, whole);
  transform.Run(inside, whole);

  for (int y = 0; y < Size.y; ++y) {
    for (int x = 0; x < Size.x; ++x) {
      float distance = 0;
      for (int i = 0; i < kFieldDetail * kFieldDetail; ++i) {
        int column = x * kFieldDetail + i % kFieldDetail, row = y * kFieldDetail + i / kFieldDetail;
        size_t at = size_t(row) * size_t(whole.x) + size_t(column);
        distance += std::sqrt(inside[at]) - std::sqrt(outside[at]);
      }
      // Twice for the mean of the 2 x 2 samples, once more to get from drawing pixels to field
      // pixels. Four samples that lie 4 inside give 16 / 8 = 2, stored as 0.5 + 2 * 0.0625 = 0.625
      // of 255.
      distance /= kFieldDetail * kFieldDetail * kFieldDetail;
      Pixels.push_back(std::uint8_t(std::clamp(0.5f + distance * kFieldSlope, 0.f, 1.f) * 255 + 0.5f));
    }
  }
}

GlyphAtlas& GlyphAtlas::Current() {
  static GlyphAtlas atlas;
  return atlas;
}

void GlyphAtlas::Begin() {
  std::vector<std::uint8_t> empty(size_t(_size.x) * size_t(_size.y), 0);
  empty[0] = 255;  // what plain areas are painted with
  _texture = std::make_shared<Texture>(_size, TextureOptions{PixelFormat::Red}, empty);
  Material::Globals().Set(PropertyId("_Field"), _texture);
  // Starts beside the full pixel at the corner, with one empty pixel between.
  _next = {2, 0};
  _rowHeight = 0;
  // At the very first start no text has lost anything yet. Later the texts in the scene hold
  // places in the old texture and have to be filled again.
  if (_generation++ == 0 || !Scene::Exists()) return;
  for (auto* text : Scene::Current().Root().AllBelow<Text>()) text->MarkStale();
}

Rect GlyphAtlas::Add(const DistanceField& field) {
  ivec2 size = field.Size;
  if (!_texture || (!_texture->Id() && Window::Current())) Begin();
  if (_next.x + size.x > _size.x) _next = {0, _next.y + std::exchange(_rowHeight, 0) + 1};
  if (_next.y + size.y > _size.y) {
    // 2048 x 1024 grows to 2048 x 2048 the first time and keeps that size from then on. Begin
    // resets _next, so the field's place is read only afterwards.
    _size.y = _size.x;
    Begin();
  }
  ivec2 from = _next;
  _next.x += size.x + 1;
  _rowHeight = std::max(_rowHeight, size.y);
  _texture->Write(from, size, field.Pixels);
  // Rows count downwards in the texture, so the lower left corner has the larger y and the height
  // of this rectangle is negative.
  return {vec2(from.x, from.y + size.y) / vec2(_size), vec2(from.x + size.x, from.y) / vec2(_size)};
}

}  // namespace Engine
