#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"

namespace Common {

/// A large picture whose blocks lie packed in a texture, column by column from the lower left one.
struct TileTexture {
  Engine::Sprite Texture;
  // Both sizes count pixels.
  Engine::vec2 BlockSize{0}, SourceSize{0};
  Engine::vec2 MeshSize{0};  ///< SourceSize in whole blocks
  Engine::vec2 TextureSize{0};
  int Ppu = 100;  ///< pixels a unit, in the world
  static void Describe(Fields<TileTexture>& f);
  /// A picture that isn't cut.
  static TileTexture Of(Engine::Sprite whole);
  /// Draws it around the middle, so many units a pixel.
  void AddTo(Engine::MeshBuilder& mesh, float scale, Engine::PackedColor color) const;
};

/// Shows one in the user interface; its node takes the size of the picture.
class TileGraphic : public Engine::Graphic {
 public:
  static void Describe(Fields<TileGraphic>& f);
  const Ref<const TileTexture>& Texture() const { return _texture; }
  void SetTexture(Ref<const TileTexture> texture);

 protected:
  void OnCreated() override { FitNode(); }
  void OnSizeChanged() override;
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  void FitNode();
  Ref<const TileTexture> _texture;
};

/// Shows one in the world.
class TileRenderer : public Engine::SortedGraphic {
 public:
  static void Describe(Fields<TileRenderer>& f);
  void SetTexture(Ref<const TileTexture> texture);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;
  void OnSizeChanged() override {}

 private:
  Ref<const TileTexture> _texture;
};

}  // namespace Common
