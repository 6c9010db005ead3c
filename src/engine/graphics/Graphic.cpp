/*
 * Keeps the mesh of a graphic and remakes it only on demand. Setters of colour and material mark
 * the mesh stale and touch the node; the next call of Mesh fills it and lets the node's mesh
 * modifiers change it, and MeshBox measures the result. A new sorting leaves the mesh alone and
 * touches the tree, so that the drawing order is worked out anew.
 */
#include "engine/graphics/Graphic.h"

#include "engine/graphics/Material.h"
#include "engine/scene/VectorFields.h"

namespace Engine {

Graphic::Graphic() = default;
Graphic::~Graphic() = default;

void Graphic::Describe(Fields<Graphic>& f) {
  f("color", &Graphic::_color);
  f("material", &Graphic::_material, Write::NotNull);
}

void Graphic::SetColor(vec4 color) {
  if (color == _color) return;
  _color = color;
  MarkStale();
}

void Graphic::SetMaterial(Ref<Material> material) {
  if (material == _material) return;
  _material = std::move(material);
  MarkStale();  // a shader may want more of the mesh
}

// The drawing order makes an extra scope for such a graphic while it walks the tree, so a change
// of look would not be enough.
void Graphic::SetFadesWithAllGroups(bool all) {
  _fadesWithAll = all;
  if (auto* node = OwnerLink().Get()) node->Touch(Change::Tree);
}

PropertyBlock& Graphic::Properties() {
  if (!_properties) _properties = std::make_unique<PropertyBlock>();
  return *_properties;
}

void Graphic::MarkMoved() {
  _isBoxKnown = false;
  if (auto* node = OwnerLink().Get()) node->Touch(Change::Look);
}

void Graphic::MarkStale() {
  _stale = true;
  MarkMoved();
}

MeshBuilder& Graphic::Mesh() {
  if (_stale) {
    // Cleared before filling, so that a MarkStale from OnFill or a modifier stands and the next
    // call makes the mesh again.
    _stale = false;
    _mesh.Clear();
    OnFill(_mesh);
    auto* node = OwnerLink().Get();
    for (auto& part : node ? node->Components() : std::span<const Ref<Component>>()) {
      auto* modifier = part->AsMeshModifier();
      if (modifier && part->IsActiveAndEnabled()) modifier->OnMesh(*this, _mesh);
    }
  }
  return _mesh;
}

const Box& Graphic::MeshBox() {
  if (_isBoxKnown) return _box;
  auto& vertices = Mesh().Vertices;
  vec3 low = vertices.empty() ? vec3(0) : vertices[0].Position, high = low;
  for (auto& vertex : vertices) {
    low = glm::min(low, vertex.Position);
    high = glm::max(high, vertex.Position);
  }
  _isBoxKnown = !_stale;  // filling it may have asked for another mesh
  return _box = {(low + high) / 2.f, (high - low) / 2.f};
}

void SortedGraphic::Describe(Fields<SortedGraphic>& f) {
  f.Base<Graphic>();
  f("sortingLayer", &SortedGraphic::_sortingLayer, Write::NotZero).As(kSortingLayerField);
  f("sortingOrder", &SortedGraphic::_order, Write::NotZero);
}

void SortedGraphic::SetSorting(SortKey key) {
  _sortingLayer = key.Layer;
  _order = key.Order;
  SortAgain();
}

void SortedGraphic::OnFieldsApplied() {
  Graphic::OnFieldsApplied();
  SortAgain();  // an animation may have written another order
}

void SortedGraphic::SortAgain() {
  SortKey key{_sortingLayer, _order};
  auto* node = OwnerLink().Get();
  // Applied fields may leave the key as it was; only a new one has the tree walked again.
  if (std::exchange(_sorted, key) != key && node) node->Touch(Change::Tree);
}

}  // namespace Engine
