#include "engine/graphics/MeshBuilder.h"

#include <glm/common.hpp>

#include "engine/scene/Node.h"

namespace Engine {

const Brush MeshBuilder::kPlain = Brush::InField();
const vec2 MeshBuilder::kPlainUv{0};  // the field's atlas keeps this corner full

PackedColor Pack(vec4 color) {
  color = glm::clamp(color, 0.f, 1.f) * 255.f + 0.5f;
  return PackedColor(color.r) | PackedColor(color.g) << 8 | PackedColor(color.b) << 16 | PackedColor(color.a) << 24;
}

vec4 Unpack(PackedColor color) { return vec4(color & 255, color >> 8 & 255, color >> 16 & 255, color >> 24) / 255.f; }

void MeshBuilder::Clear() {
  Vertices.clear();
  Indices.clear();
  Uv1.clear();
  Uv2.clear();
  Uv3.clear();
  Picture = nullptr;
  _indexed = false;
}

static void AddQuad(std::vector<std::uint32_t>& indices, std::uint32_t first) {
  indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

void MeshBuilder::Quad(const Vertex (&corners)[4]) {
  if (_indexed) AddQuad(Indices, std::uint32_t(Vertices.size()));
  Vertices.insert(Vertices.end(), corners, corners + 4);
}

void MeshBuilder::Quad(const Rect& place, const Rect& uv, PackedColor color, Brush paint) {
  auto &a = place.Min, &b = place.Max, &from = uv.Min, &to = uv.Max;
  Quad({{{a.x, a.y, 0}, from, color, paint},
        {{b.x, a.y, 0}, {to.x, from.y}, color, paint},
        {{b.x, b.y, 0}, to, color, paint},
        {{a.x, b.y, 0}, {from.x, to.y}, color, paint}});
}

void MeshBuilder::Part(const Rect& place, const Rect& uv, PackedColor color, const Rect& whole) {
  Quad(place, uv, color);
  for (size_t i = Vertices.size() - 4; i < Vertices.size(); ++i) {
    Vertices[i].Paint = Brush::InPicture((vec2(Vertices[i].Position) - whole.Min) / whole.Size());
  }
}

void MeshBuilder::Plain(const Rect& place, PackedColor color) { Quad(place, {kPlainUv, kPlainUv}, color, kPlain); }

int MeshBuilder::Add(const Vertex& vertex) {
  if (!_indexed) {
    _indexed = true;
    for (std::uint32_t first = 0; first < Vertices.size(); first += 4) AddQuad(Indices, first);
  }
  Vertices.push_back(vertex);
  return int(Vertices.size()) - 1;
}

void MeshBuilder::Triangle(int a, int b, int c) {
  Indices.insert(Indices.end(), {std::uint32_t(a), std::uint32_t(b), std::uint32_t(c)});
}

}  // namespace Engine
