#pragma once
#include <glm/vec2.hpp>
#include <span>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/scene/Node.h"

namespace Engine {

/// The size in which letters are drawn into the distance field, in its pixels.
inline constexpr int kFieldSize = 64;
/// How far around a letter the distance field reaches, in its pixels.
inline constexpr int kFieldMargin = 8;

/// Letters are drawn this much larger to measure distances: outlines show every inaccuracy.
inline constexpr int kFieldDetail = 2;

/// A picture of how far each place lies from the edge of a shape: 0.5 on the edge, more inside. `cover` says how much
/// of each pixel the shape covers, in kFieldDetail times the size. The field is larger by the margin on every side.
struct DistanceField {
  DistanceField(std::span<const std::uint8_t> cover, ivec2 size, size_t rowLength);
  ivec2 Size;
  std::vector<std::uint8_t> Pixels;
};

/// The one texture with the distance fields of all letters, filled as they are needed.
class GlyphAtlas {
 public:
  static GlyphAtlas& Current();
  /// Takes a field in and answers where it lies, from the lower left to the upper right corner. When the atlas is full
  /// it begins anew, the first time with twice the room: the texts that are there are filled again for the next
  /// picture.
  Rect Add(const DistanceField& field);
  /// Another one after all letters were forgotten.
  int Generation() const { return _generation; }

 private:
  void Begin();
  Ref<Texture> _texture;
  ivec2 _size{2048, 1024}, _next{0};
  int _rowHeight = 0, _generation = 0;
};

}  // namespace Engine
