#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <vector>

#include "base/Object.h"

namespace Engine {
using glm::vec2;
using glm::vec3;
using glm::vec4;
class Texture;
struct Rect;

/// Red, green, blue and alpha in a byte each, not multiplied by alpha.
using PackedColor = std::uint32_t;
PackedColor Pack(vec4 color);
vec4 Unpack(PackedColor color);

/// How a vertex is painted: from the picture, or from the distance field that holds letters and plain areas.
struct Brush {
  std::uint8_t IsField = 0;  ///< 0 or 255
  /// Of a picture: where in it the vertex lies, from edge to edge, so that its edges are smooth when it is turned. In
  /// the middle: it has none. Of the field: the distance that counts as the edge (lower is thicker), and how far it is
  /// blurred.
  std::uint8_t A = 128, B = 128;
  std::uint8_t Glow = 0;  ///< 255: adds its light to what lies below in place of covering it

  static Brush InPicture(vec2 share) { return {0, Byte(share.x), Byte(share.y), 0}; }
  static Brush InField(float edge = 0.5f, float softness = 0) { return {255, Byte(edge), Byte(softness), 0}; }

 private:
  static std::uint8_t Byte(float share) { return std::uint8_t(share <= 0 ? 0 : share >= 1 ? 255 : share * 255 + 0.5f); }
};

/// How much the distance field of letters changes from one of its pixels to the next; the whole field runs from 0 to 1.
inline constexpr float kFieldSlope = 1 / 16.f;

struct Vertex {
  vec3 Position;
  vec2 Uv;
  PackedColor Color;
  Brush Paint;
};

/// The shape of a graphic in the space of its node. Without Indices every four vertices are a quad, counter-clockwise
/// from the lower left corner.
class MeshBuilder {
 public:
  std::vector<Vertex> Vertices;
  std::vector<std::uint32_t> Indices;
  std::vector<vec4> Uv1, Uv2, Uv3;  ///< for shaders that want them: none, or one for each vertex
  Ref<Texture> Picture;             ///< what the vertices without distance field show

  void Clear();
  bool IsEmpty() const { return Vertices.empty(); }

  /// uv runs from the lower left to the upper right corner.
  void Quad(const Rect& place, const Rect& uv, PackedColor color, Brush paint = {});
  /// A part of a picture that covers the place `whole`.
  void Part(const Rect& place, const Rect& uv, PackedColor color, const Rect& whole);
  /// A quad without picture.
  void Plain(const Rect& place, PackedColor color);
  /// Four vertices that follow each other.
  void Quad(const Vertex (&corners)[4]);
  int Add(const Vertex& vertex);  ///< its index, for Triangle; from then on there are Indices
  void Triangle(int a, int b, int c);

  static const Brush kPlain;
  static const vec2 kPlainUv;  ///< where the distance field is full

 private:
  bool _indexed = false;
};

}  // namespace Engine
