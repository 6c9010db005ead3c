#pragma once
#include "engine/graphics/DrawScope.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

/// A picture in the world, placed by its own pivot.
class SpriteRenderer : public SortedGraphic {
 public:
  enum class Mode { Simple, Sliced, Tiled };

  static void Describe(Fields<SpriteRenderer>& f);
  const Sprite& Picture() const { return _sprite; }
  void SetPicture(Sprite sprite) { Set(_sprite, std::move(sprite)); }
  Mode DrawMode() const { return _mode; }
  void SetDrawMode(Mode mode) { Set(_mode, mode); }
  /// Only sliced and tiled pictures have a size of their own.
  vec2 Size() const { return _size; }
  void SetSize(vec2 size) { Set(_size, size); }
  Rect Extent() const;  ///< what it covers in the space of its node

 protected:
  void OnFill(MeshBuilder& mesh) override;
  void OnSizeChanged() override {}

 private:
  template <class T>
  void Set(T& field, T value) {
    if (field == value) return;
    field = std::move(value);
    MarkStale();
  }
  Sprite _sprite;
  Mode _mode = Mode::Simple;
  vec2 _size{100};
  bool _flipX = false, _flipY = false;
};

/// Any mesh, drawn by sorting layer and order.
class MeshRenderer : public SortedGraphic {
 public:
  static void Describe(Fields<MeshRenderer>& f);
  void SetMesh(MeshBuilder mesh);

 protected:
  void OnFill(MeshBuilder& mesh) override { mesh = _shape; }
  void OnSizeChanged() override {}

 private:
  MeshBuilder _shape;
};

/// Sorts everything below among itself and stands as one among the others.
class SortingGroup : public DrawModifier {
 public:
  static void Describe(Fields<SortingGroup>& f);
  SortKey Sorting() const { return {_sortingLayer, _order}; }
  void SetSorting(SortKey key);
  void SetOrder(int order) { SetSorting({_sortingLayer, order}); }
  void OnScope(DrawScope& scope) const override;

 protected:
  void OnFieldsApplied() override;

 private:
  int _sortingLayer = 0, _order = 0;
};

}  // namespace Engine
