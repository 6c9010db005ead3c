#pragma once
#include <optional>

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/SortKey.h"
#include "engine/scene/Node.h"

namespace Engine {
class Material;
class PropertyBlock;

/// What a component does to the meshes of the other graphics on its node, after these were made. It marks them stale
/// when it would do something else.
struct MeshModifier {
  virtual ~MeshModifier() = default;
  virtual void OnMesh(Graphic& graphic, MeshBuilder& mesh) = 0;
};

struct Box {
  vec3 Center{0}, Half{0};
};

/// A component that can be seen. Below a canvas graphics are drawn in the order of the tree.
class Graphic : public Component {
 public:
  static void Describe(Fields<Graphic>& f);
  ~Graphic() override;

  vec4 Color() const { return _color; }
  void SetColor(vec4 color);
  /// None: the common one for pictures and texts, which is drawn together with others.
  const Ref<Material>& CurrentMaterial() const { return _material; }
  void SetMaterial(Ref<Material> material);
  /// Values of this graphic alone, set over those of its material. Call MarkMoved after changing them.
  PropertyBlock& Properties();
  const PropertyBlock* PropertiesOrNone() const { return _properties.get(); }

  /// Its mesh is made anew before the next picture.
  void MarkStale();
  /// A new picture is needed, with the mesh as it is.
  void MarkMoved();
  /// Its mesh as it will be drawn, made now when it is stale. Code that changes it calls MarkMoved; the changes last
  /// until it is stale again.
  MeshBuilder& Mesh();
  const Box& MeshBox();  ///< around its mesh

  Graphic* AsGraphic() final { return this; }
  /// Where it belongs when it isn't drawn by its place in the tree.
  virtual std::optional<SortKey> Sorting() const { return std::nullopt; }
  /// Where its mesh lies in the world.
  virtual const mat4& Matrix() const { return Owner().World(); }

  /// Whether groups that fade what is below them count even where another one between says that they don't.
  bool FadesWithAllGroups() const { return _fadesWithAll; }
  void SetFadesWithAllGroups(bool all);

  /// Whether a touch at this point of its node's space ends here; else it goes through to what lies behind.
  virtual bool StopsTouchAt(vec2) const { return false; }
  /// True for all graphics of a class that overrides StopsTouchAt; the others are never asked.
  virtual bool MayStopTouches() const { return false; }

 protected:
  Graphic();
  /// Makes its shape in the space of its node. The mesh is empty; matrix and inherited alpha are applied later.
  virtual void OnFill(MeshBuilder& mesh) = 0;
  void OnFieldsApplied() override { MarkStale(); }
  void OnSizeChanged() override { MarkStale(); }

 private:
  vec4 _color{1};
  Ref<Material> _material;
  std::unique_ptr<PropertyBlock> _properties;
  MeshBuilder _mesh;
  Box _box;
  bool _stale = true, _isBoxKnown = false, _fadesWithAll = false;
};

/// Drawn by sorting layer and order in place of its place in the tree; also when it stands below a canvas.
class SortedGraphic : public Graphic {
 public:
  static void Describe(Fields<SortedGraphic>& f);
  std::optional<SortKey> Sorting() const override { return SortKey{_sortingLayer, _order}; }
  void SetSorting(SortKey key);
  void SetOrder(int order) { SetSorting({_sortingLayer, order}); }

 protected:
  void OnFieldsApplied() override;

 private:
  void SortAgain();
  int _sortingLayer = 0, _order = 0;
  SortKey _sorted;  // what the drawing order was told
};

}  // namespace Engine
