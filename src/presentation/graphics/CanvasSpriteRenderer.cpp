/*
 * Draws a sprite in one of four modes and can give its vertices other texture coordinates. In
 * Fixed mode the sprite dictates the node's size and pivot through FitNode; in the other modes the
 * node's rectangle decides. OnFill takes the place from Extent, so what is drawn and what callers
 * measure agree. CanvasSpriteUVMapper then works on the finished mesh, and marks the renderer on
 * its own node stale when its settings change.
 */
#include "presentation/graphics/CanvasSpriteRenderer.h"

#include <glm/common.hpp>

#include "engine/graphics/Texture.h"
#include "engine/scene/VectorFields.h"

namespace Common {
using Engine::Rect;
using Engine::vec2;
using Engine::vec3;

void CanvasSpriteRenderer::Describe(Fields<CanvasSpriteRenderer>& f) {
  f.Base<SortedGraphic>();
  f("sprite", &CanvasSpriteRenderer::_sprite);
  f("drawMode", &CanvasSpriteRenderer::_drawMode);
  f("tileScale", &CanvasSpriteRenderer::_tileScale);
  f("centerPivot", &CanvasSpriteRenderer::_centerPivot, Write::NotZero);
  f("fillCenter", &CanvasSpriteRenderer::_fillCenter, Write::NotZero);
  f("preserveAspect", &CanvasSpriteRenderer::_preserveAspect, Write::NotZero);
}

void CanvasSpriteRenderer::SetPicture(Engine::Sprite sprite) {
  if (sprite == _sprite) return;
  _sprite = std::move(sprite);
  FitNode();
  MarkStale();
}

void CanvasSpriteRenderer::OnFieldsApplied() {
  SortedGraphic::OnFieldsApplied();
  // Fields applied from data don't pass through the setters, so the node is fitted here.
  FitNode();
}

void CanvasSpriteRenderer::FitNode() {
  // The setters may be called before there is a node; OnCreated does the fitting then.
  if (_drawMode != DrawMode::Fixed || !_sprite || !OwnerLink()) return;
  auto& node = Owner();
  vec2 pivot = _centerPivot ? vec2(0.5f) : _sprite.Pivot();
  if (node.Pivot() != pivot) node.SetPivot(pivot);
  if (node.Size() != _sprite.Size()) node.SetSize(_sprite.Size());
}

vec2 CanvasSpriteRenderer::StretchedSize() const {
  vec2 room = Owner().Size();
  if (!_preserveAspect) return room;
  vec2 own = _sprite.Size();
  // The smaller ratio wins, so the sprite fits whole: 50 x 50 in a room of 200 x 100 has ratios 4
  // and 2 and becomes 100 x 100.
  return own * std::min(room.x / own.x, room.y / own.y);
}

Rect CanvasSpriteRenderer::Extent() const {
  if (!_sprite) return {};
  if (_drawMode != DrawMode::Fixed && _drawMode != DrawMode::Stretch) return Owner().Bounds();
  // The sprite is placed by its own pivot; a stretched one moves with the node's.
  bool isFixed = _drawMode == DrawMode::Fixed;
  vec2 size = isFixed ? _sprite.Size() : StretchedSize();
  // Fixed, 100 wide with pivot 0.5, runs from -50 to 50. Stretched to the same width in a node
  // with pivot 0, it starts at -50 - 100 * (0 - 0.5) = 0 and so runs from 0 to 100.
  vec2 from = -size * _sprite.Pivot() - (isFixed ? vec2(0) : size * (Owner().Pivot() - 0.5f));
  return {from, from + size};
}

void CanvasSpriteRenderer::OnFill(Engine::MeshBuilder& mesh) {
  if (!_sprite) return;
  auto place = Extent();
  auto color = Engine::Pack(Color());
  switch (_drawMode) {
    case DrawMode::Fixed:
    case DrawMode::Stretch: AddSprite(mesh, _sprite, place, color); break;
    case DrawMode::Tiled: AddTiled(mesh, _sprite, place, color, _tileScale); break;
    case DrawMode::Sliced:
      AddSliced(mesh, _sprite, place, color, 1, _fillCenter ? Engine::Middle::Filled : Engine::Middle::Empty);
      break;
  }
}

// ---- further texture coordinates

vec2 ShareOf(const Rect& rect, vec2 point) {
  vec2 size = rect.Size();
  // The lower limit keeps a flat rectangle from dividing by zero. Between 10 and 30, a point at 15
  // gives 0.25 and one at 40 is held at 1.
  vec2 share = (point - rect.Min) / glm::max(size, vec2(1e-9f));
  // The last factor makes the share 0 along an axis without extent, where the clamp could also
  // have given 1.
  return glm::clamp(share, 0.f, 1.f) * vec2(size.x > 0, size.y > 0);
}

void CanvasSpriteUVMapper::Describe(Fields<CanvasSpriteUVMapper>& f) {
  f("_uvMode", &CanvasSpriteUVMapper::_uvMode);
  f("_channel", &CanvasSpriteUVMapper::_channel);
  f("_const", &CanvasSpriteUVMapper::_const);
  f("_rectTransform", &CanvasSpriteUVMapper::_rectTransform);
}

void CanvasSpriteUVMapper::MarkStale() {
  // Without a node, or without a renderer on it, there is nothing to redraw.
  if (auto* renderer = OwnerLink() ? Owner().Get<CanvasSpriteRenderer>() : nullptr) renderer->MarkStale();
}

void CanvasSpriteUVMapper::OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) {
  auto map = [&](vec3 vertex) {
    if (_uvMode == UVMapMode::Fixed) return _const;
    // ReferencedRect without a linked node falls back to the mapper's own rectangle.
    if (_uvMode == UVMapMode::RectSize || !_rectTransform) return ShareOf(Owner().Bounds(), vec2(vertex));
    // The vertex goes from the graphic's space through the world into the other node's, so the two
    // may lie anywhere in the scene.
    return ShareOf(_rectTransform->Bounds(), vec2(_rectTransform->ToLocal(graphic.Owner().ToWorld(vertex))));
  };
  // The first channel is part of the vertex itself, and its old coordinates are replaced; the
  // others are separate arrays in the mesh.
  if (_channel == UVChannel::TexCoord0) {
    for (auto& vertex : mesh.Vertices) vertex.Uv = map(vertex.Position);
    return;
  }
  auto& set = _channel == UVChannel::TexCoord1 ? mesh.Uv1 : _channel == UVChannel::TexCoord2 ? mesh.Uv2 : mesh.Uv3;
  // One entry for each vertex, at the same index; the last two components stay 0.
  set.resize(mesh.Vertices.size());
  for (size_t i = 0; i < set.size(); ++i) set[i] = Engine::vec4(map(mesh.Vertices[i].Position), 0, 0);
}

}  // namespace Common
