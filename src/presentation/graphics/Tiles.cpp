/*
 * Puts a large picture together from blocks packed in a texture, one quad for each block.
 * TileGraphic and TileRenderer both draw through AddTo and differ in scale: pixels in the
 * interface, units in the world. TileGraphic also holds its node to the picture's size.
 */
#include "presentation/graphics/Tiles.h"

#include "engine/graphics/Texture.h"
#include "engine/scene/SharedField.h"

namespace Common {
using Engine::Rect;
using Engine::vec2;

void TileTexture::Describe(Fields<TileTexture>& f) {
  f("Texture", &TileTexture::Texture);
  f("BlockSize", &TileTexture::BlockSize);
  f("SourceSize", &TileTexture::SourceSize);
  f("MeshSize", &TileTexture::MeshSize);
  f("TextureSize", &TileTexture::TextureSize);
  f("Ppu", &TileTexture::Ppu);
}

// The whole picture is one block here, so AddTo draws a single quad without an inset.
TileTexture TileTexture::Of(Engine::Sprite whole) {
  vec2 size = whole.Size();
  return {std::move(whole), size, size, size, size};
}

void TileTexture::AddTo(Engine::MeshBuilder& mesh, float scale, Engine::PackedColor color) const {
  // Blocks smaller than a pixel are refused, as the sizes below are divided by BlockSize.
  if (!Texture || BlockSize.x < 1 || BlockSize.y < 1) return;
  mesh.Picture = Texture.Page();
  // At their inner edges blocks are read half a pixel inside, or their neighbours in the texture would shine through.
  Rect drawn = Texture.Uv();
  auto uv = [&](vec2 pixel) { return drawn.Min + pixel / TextureSize * drawn.Size(); };
  // At least 1, because the block number is divided by it.
  int perRow = std::max(1, int(TextureSize.x / BlockSize.x)), rows = int(std::ceil(SourceSize.y / BlockSize.y));
  int columns = int(std::ceil(SourceSize.x / BlockSize.x));
  for (int column = 0; column < columns; ++column) {
    for (int row = 0; row < rows; ++row) {
      // A source of 300 by 200 with blocks of 128 has 3 columns and 2 rows. In a texture 512 wide,
      // column 2, row 1 is block 5, read from pixel (128, 128).
      int block = column * rows + row;
      vec2 from = vec2(block % perRow, block / perRow) * BlockSize, size = BlockSize;
      // The last column and row are cut to the source. In that example MeshSize is 384 by 256, so
      // the last block shrinks to 44 by 72 and ends at (150, 100), the picture's upper right
      // corner.
      if (column == columns - 1) size.x += SourceSize.x - MeshSize.x;
      if (row == rows - 1) size.y += SourceSize.y - MeshSize.y;
      vec2 place = vec2(column, row) * BlockSize - SourceSize / 2.f;
      vec2 inset = columns * rows > 1 ? vec2(0.5f) : vec2(0);
      mesh.Quad({place * scale, (place + size) * scale}, {uv(from + inset), uv(from + size - inset)}, color);
    }
  }
}

void TileGraphic::Describe(Fields<TileGraphic>& f) {
  f.Base<Graphic>();
  f("_texture", &TileGraphic::_texture);
}

void TileGraphic::SetTexture(Ref<const TileTexture> texture) {
  _texture = std::move(texture);
  FitNode();
  MarkStale();
}

void TileGraphic::FitNode() {
  if (!_texture || !OwnerLink()) return;
  if (Owner().Pivot() != vec2(0.5f)) Owner().SetPivot(vec2(0.5f));
  // Set only when it differs: OnSizeChanged calls FitNode again, and the comparison ends that
  // circle.
  if (Owner().Size() != _texture->SourceSize) Owner().SetSize(_texture->SourceSize);
}

void TileGraphic::OnSizeChanged() {
  FitNode();
  Graphic::OnSizeChanged();
}

void TileGraphic::OnFill(Engine::MeshBuilder& mesh) {
  if (_texture) _texture->AddTo(mesh, 1, Engine::Pack(Color()));
}

void TileRenderer::Describe(Fields<TileRenderer>& f) {
  f.Base<SortedGraphic>();
  f("_texture", &TileRenderer::_texture);
}

void TileRenderer::SetTexture(Ref<const TileTexture> texture) {
  _texture = std::move(texture);
  MarkStale();
}

void TileRenderer::OnFill(Engine::MeshBuilder& mesh) {
  // At a Ppu of 100, a picture 200 pixels wide covers 2 units.
  if (_texture) _texture->AddTo(mesh, 1.f / float(_texture->Ppu), Engine::Pack(Color()));
}

}  // namespace Common
