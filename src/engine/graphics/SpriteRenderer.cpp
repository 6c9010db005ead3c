/*
 * Turns a sprite into mesh vertices laid around its pivot, and gives loose meshes and groups of
 * graphics their sorting. For a sprite, Extent works out the rectangle from the fields, and OnFill
 * hands it to the helper for the chosen mode, then mirrors the result. Setters and SetMesh only
 * store values and mark the graphic stale; the vertices are made in OnFill.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/scene/VectorFields.h"

namespace Engine {

void SpriteRenderer::Describe(Fields<SpriteRenderer>& f) {
  f.Base<SortedGraphic>();
  f("sprite", &SpriteRenderer::_sprite);
  f("drawMode", &SpriteRenderer::_mode, Write::NotZero);
  f("size", &SpriteRenderer::_size);
  f("flipX", &SpriteRenderer::_flipX, Write::NotZero);
  f("flipY", &SpriteRenderer::_flipY, Write::NotZero);
}

Rect SpriteRenderer::Extent() const {
  if (!_sprite) return {};
  vec2 size = _mode == Mode::Simple ? _sprite.Size() : _size;
  // The pivot lies at the origin: a width of 100 with pivot 0.25 runs from -25 to 75.
  return {-size * _sprite.Pivot(), size * (1.f - _sprite.Pivot())};
}

void SpriteRenderer::OnFill(MeshBuilder& mesh) {
  if (!_sprite) return;
  auto place = Extent();
  auto color = Pack(Color());
  switch (_mode) {
    case Mode::Simple: AddSprite(mesh, _sprite, place, color); break;
    case Mode::Sliced: AddSliced(mesh, _sprite, place, color); break;
    case Mode::Tiled: AddTiled(mesh, _sprite, place, color); break;
  }
  if (!_flipX && !_flipY) return;
  // Mirrors about the origin and so about the pivot: -25 to 75 becomes -75 to 25.
  for (auto& vertex : mesh.Vertices) vertex.Position *= vec3(_flipX ? -1 : 1, _flipY ? -1 : 1, 1);
}

void MeshRenderer::Describe(Fields<MeshRenderer>& f) { f.Base<SortedGraphic>(); }

void MeshRenderer::SetMesh(MeshBuilder mesh) {
  _shape = std::move(mesh);
  MarkStale();
}

void SortingGroup::Describe(Fields<SortingGroup>& f) {
  f("sortingLayer", &SortingGroup::_sortingLayer, Write::NotZero).As(kSortingLayerField);
  f("sortingOrder", &SortingGroup::_order, Write::NotZero);
}

void SortingGroup::SetSorting(SortKey key) {
  _sortingLayer = key.Layer;
  _order = key.Order;
  OnFieldsApplied();
}

void SortingGroup::OnFieldsApplied() {
  if (auto* node = OwnerLink().Get()) node->Touch(Change::Look);  // the drawing order hears of it from OnScope
}

void SortingGroup::OnScope(DrawScope& scope) const {
  scope.Kind = DrawScope::Unit::Group;
  scope.Sorting = Sorting();
}

}  // namespace Engine
