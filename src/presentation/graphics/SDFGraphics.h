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

/// Stands in a canvas, sorted by layer and order.
class SDFCanvasSpriteRenderer : public CanvasSpriteRenderer {
 public:
  static void Describe(Fields<SDFCanvasSpriteRenderer>& f) { f.Base<CanvasSpriteRenderer>(); }
  void SetItemSprite(const Engine::Sprite& sprite, const Engine::Sprite& sdfSprite);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  SDFPair _pair;
};

/// Stands in the world, not on a canvas.
class SDFMeshRenderer : public Engine::SpriteRenderer {
 public:
  static void Describe(Fields<SDFMeshRenderer>& f) { f.Base<SpriteRenderer>(); }
  void SetItemSprite(const Engine::Sprite& sprite, const Engine::Sprite& sdfSprite);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  SDFPair _pair;
};

}  // namespace Common
