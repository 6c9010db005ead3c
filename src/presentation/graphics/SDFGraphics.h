#pragma once
#include "engine/graphics/SpriteRenderer.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Common {

/// What a graphic shows when it has two pictures of one thing: the item with its colours, and its distance field, which
/// keeps the edges sharp however large it is drawn.
class SDFPair {
 public:
  /// False when nothing changes. Without a field the one before stays.
  bool Set(const Engine::Sprite& item, const Engine::Sprite& field);
  const Engine::Sprite& Item() const { return _item; }
  /// Gives the graphic the material that looks at both.
  void Apply(Engine::Graphic& graphic) const;
  /// Adds the places in the field to a mesh that shows the item as a single quad.
  void AddField(Engine::MeshBuilder& mesh) const;

 private:
  Engine::Sprite _item, _field;
};

/// Stands in the user interface. The item keeps its shape inside the node's rectangle.
class SDFGraphic : public Engine::Graphic {
 public:
  static void Describe(Fields<SDFGraphic>& f) { f.Base<Graphic>(); }
  void SetItemSprite(const Engine::Sprite& itemSprite, const Engine::Sprite& sdfSprite);
  void SetNativeSize();

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  SDFPair _pair;
};

/// A renderer of sprites that shows such a pair.
template <class TRenderer>
class SDFRenderer : public TRenderer {
 public:
  void SetItemSprite(const Engine::Sprite& sprite, const Engine::Sprite& sdfSprite) {
    if (!_pair.Set(sprite, sdfSprite)) return;
    _pair.Apply(*this);
    this->SetPicture(sprite);
    this->MarkStale();
  }

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override {
    TRenderer::OnFill(mesh);
    if (_pair.Item()) _pair.AddField(mesh);
  }

 private:
  SDFPair _pair;
};

/// Stands in a canvas, sorted by layer and order.
class SDFCanvasSpriteRenderer : public SDFRenderer<CanvasSpriteRenderer> {
 public:
  static void Describe(Fields<SDFCanvasSpriteRenderer>& f) { f.Base<CanvasSpriteRenderer>(); }
};

/// Stands in the world, not on a canvas.
class SDFMeshRenderer : public SDFRenderer<Engine::SpriteRenderer> {
 public:
  static void Describe(Fields<SDFMeshRenderer>& f) { f.Base<SpriteRenderer>(); }
};

}  // namespace Common
