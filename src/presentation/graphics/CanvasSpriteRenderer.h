#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"

namespace Common {

enum class DrawMode {
  Fixed,    ///< as large as the sprite; the node takes its size and pivot
  Stretch,  ///< fills the node's rectangle
  Tiled,
  Sliced,
};

/// A picture in a canvas that is drawn by sorting layer and order: cards and what lies on them.
class CanvasSpriteRenderer : public Engine::SortedGraphic {
 public:
  CanvasSpriteRenderer() { SetFadesWithAllGroups(true); }
  static void Describe(Fields<CanvasSpriteRenderer>& f);

  const Engine::Sprite& Picture() const { return _sprite; }
  void SetPicture(Engine::Sprite sprite);
  DrawMode Mode() const { return _drawMode; }
  void SetMode(DrawMode mode) { Set(_drawMode, mode); }
  bool PreserveAspect() const { return _preserveAspect; }  ///< stretched ones
  void SetPreserveAspect(bool preserves) { Set(_preserveAspect, preserves); }
  bool FillCenter() const { return _fillCenter; }  ///< sliced ones
  void SetFillCenter(bool fills) { Set(_fillCenter, fills); }

  /// The rectangle that the sprite covers in the space of its node, see-through edges included.
  Engine::Rect Extent() const;

 protected:
  void OnCreated() override { FitNode(); }
  void OnFieldsApplied() override;
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  template <class T>
  void Set(T& field, T value) {
    if (field == value) return;
    field = value;
    FitNode();
    MarkStale();
  }
  Engine::vec2 StretchedSize() const;
  void FitNode();

  Engine::Sprite _sprite;
  DrawMode _drawMode = DrawMode::Fixed;
  float _tileScale = 1;
  bool _centerPivot = false;  // a fixed one's node has its pivot in the middle, wherever the sprite's is
  bool _fillCenter = false, _preserveAspect = false;
};

/// Gives the vertices of a canvas sprite further texture coordinates, for shaders that want them.
class CanvasSpriteUVMapper : public Engine::Component, public Engine::MeshModifier {
 public:
  enum class UVMapMode {
    RectSize,        ///< their place in the rectangle of the node, from 0 to 1
    Fixed,           ///< the same for all
    ReferencedRect,  ///< their place in the rectangle of another node
  };
  enum class UVChannel { TexCoord0, TexCoord1, TexCoord2, TexCoord3 };

  static void Describe(Fields<CanvasSpriteUVMapper>& f);
  void OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) override;
  Engine::MeshModifier* AsMeshModifier() override { return this; }

 protected:
  void OnEnabled() override { MarkStale(); }
  void OnDisabled() override { MarkStale(); }
  void OnFieldsApplied() override { MarkStale(); }

 private:
  void MarkStale();
  UVMapMode _uvMode = UVMapMode::RectSize;
  UVChannel _channel = UVChannel::TexCoord0;
  Engine::vec2 _const{0};
  Engine::Link<Engine::Node> _rectTransform;
};

/// Where a point lies in a rectangle: 0 to 1, and no further.
Engine::vec2 ShareOf(const Engine::Rect& rect, Engine::vec2 point);

}  // namespace Common
