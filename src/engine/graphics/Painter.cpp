#include "engine/graphics/Painter.h"

#include <cstring>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/content/BundleFormat.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Programs.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"

namespace Engine {

static const PropertyId kColor("_Color"), kMainTex("_MainTex"), kField("_Field");

const Texture* Painter::FieldOfLetters() {
  auto* field = Material::Globals().FindTexture(kField);
  return field ? field->get() : nullptr;
}

/// Takes in what can be painted in the same call.
bool Painter::Look::Join(const Look& other) {
  if (What != other.What || Masks != other.Masks || By != other.By || Inside != other.Inside ||
      Cutoff != other.Cutoff || IsCovered != other.IsCovered) {
    return false;
  }
  if (Values != other.Values && !(Values && other.Values && *Values == *other.Values)) return false;
  if (Picture != other.Picture) {  // texts and plain areas need no picture, so they go along with any
    if ((Picture && other.Picture) || By) return false;
    if (!Picture) Picture = other.Picture;
  }
  return true;
}

void Painter::Begin(PaintPass pass) {
  if (pass.Target) {
    pass.Target->MarkChanged();
    // Textures begin with their upper row, the window with its lowest.
    pass.ViewProjection = glm::scale(mat4(1), vec3(1, -1, 1)) * pass.ViewProjection;
    float height = float(pass.Target->Size().y);
    pass.Pixels = {{pass.Pixels.Min.x, height - pass.Pixels.Max.y}, {pass.Pixels.Max.x, height - pass.Pixels.Min.y}};
  }
  _passes.push_back(pass);
  _look = {};
  _look.Inside = {ivec2(pass.Pixels.Min), ivec2(pass.Pixels.Max)};
  _cuts = nullptr;
  _masks.clear();
  _masksLook = 0;
}

// ---- collecting

Vertex* Painter::Room(size_t vertices) {
  if (_count + vertices > _capacity) {
    _capacity = std::max({_capacity * 2, _count + vertices, size_t(16384)});
    auto larger = std::make_unique_for_overwrite<Vertex[]>(_capacity);
    if (_count) std::memcpy(larger.get(), _vertices.get(), _count * sizeof(Vertex));
    _vertices = std::move(larger);
  }
  return _vertices.get() + std::exchange(_count, _count + vertices);
}

std::uint8_t Painter::Append(const MeshBuilder& mesh, const mat4& world, vec4 tint, bool glows) {
  size_t count = mesh.Indices.empty() ? mesh.Vertices.size() / 4 * 4 : mesh.Indices.size() / 3 * 4;
  auto* to = Room(count);
  vec4 x = world[0], y = world[1], z = world[2], origin = world[3];
  bool isTinted = tint != vec4(1);
  auto place = [&](const Vertex& from, Vertex& into) {
    vec4 position = x * from.Position.x + y * from.Position.y + z * from.Position.z + origin;
    into = {vec3(position), from.Uv, isTinted ? Pack(Unpack(from.Color) * tint) : from.Color, from.Paint};
    if (glows) into.Paint.Glow = 255;
  };
  if (mesh.Indices.empty()) {
    for (size_t i = 0; i < count; ++i) place(mesh.Vertices[i], to[i]);
  } else {  // a triangle is a quad whose last two corners are one
    auto* quad = to;
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3, quad += 4) {
      for (size_t corner = 0; corner < 3; ++corner) place(mesh.Vertices[mesh.Indices[i + corner]], quad[corner]);
      quad[3] = quad[2];
    }
  }

  // Pictures, letters and plain areas go together unless one of them is so much that a quicker program is worth a call
  // of its own. That is soon so where processors paint.
  std::uint32_t many = Window::Current()->IsPaintedByProcessors() ? 30 : 200;
  std::uint8_t all = 0;
  for (size_t i = 0; i < count; i += 4) {
    auto source = Programs::SourceOf(to[i]);
    if (auto& last = _calls.back();
        last.Quads >= many && last.Uses != source && last.Extras < 0 && last.How.What == Step::Paint && !last.How.By) {
      _calls.push_back({last.How, last.Pass, last.First + last.Quads});
    }
    ++_calls.back().Quads;
    _calls.back().Uses |= source;
    all |= source;
  }
  return all;
}

void Painter::AppendExtras(const MeshBuilder& mesh) {
  _calls.back().Extras = int(_extras.size());
  auto add = [&](size_t vertex) {
    for (auto* set : {&mesh.Uv1, &mesh.Uv2, &mesh.Uv3}) {
      _extras.push_back(vertex < set->size() ? (*set)[vertex] : vec4(0));
    }
  };
  if (mesh.Indices.empty()) {
    for (size_t i = 0; i < mesh.Vertices.size(); ++i) add(i);
  } else {
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) {
      for (size_t corner : {0, 1, 2, 2}) add(mesh.Indices[i + corner]);
    }
  }
}

void Painter::Start(const Look& look) {
  int pass = int(_passes.size()) - 1;
  if (!_calls.empty() && _calls.back().Pass == pass && _calls.back().Extras < 0 && _calls.back().How.Join(look)) return;
  _calls.push_back({look, pass, std::uint32_t(_count / 4)});
}

/// Whether it shows anything: what only catches touches is clear.
static bool IsSeen(const MeshBuilder& mesh) {
  constexpr PackedColor kAlpha = 255u << 24;
  return std::ranges::any_of(mesh.Vertices, [](auto& vertex) { return vertex.Color & kAlpha; });
}

void Painter::Paint(const MeshBuilder& mesh, const mat4& world, float alpha, const Material* material,
                    const PropertyBlock* values, const Cut* cuts) {
  bool isCommon = !material || material->IsCommon();
  if (alpha <= 0 || (isCommon && !IsSeen(mesh))) return;
  if (cuts != _cuts) SetCuts(cuts);
  Look look = _look;
  vec4 tint(1, 1, 1, alpha);
  look.Picture = mesh.Picture.get();
  if (auto* texture = values ? values->FindTexture(kMainTex) : nullptr) look.Picture = texture->get();
  if (material && !look.Picture) {
    if (auto* texture = material->Values.FindTexture(kMainTex)) look.Picture = texture->get();
  }
  if (!isCommon) {
    look.By = material;
    look.Values = values;
    Start(look);
    if (!mesh.Uv1.empty() || !mesh.Uv2.empty() || !mesh.Uv3.empty()) {
      if (_calls.back().Quads) _calls.push_back({look, int(_passes.size()) - 1, std::uint32_t(_count / 4)});
      AppendExtras(mesh);
    }
  } else {
    auto* color = values ? values->FindVector(kColor) : nullptr;
    if (!color && material) color = material->Values.FindVector(kColor);
    if (color) tint *= *color;
    Start(look);
  }
  auto first = std::uint32_t(_count / 4);
  size_t call = _calls.size() - 1;
  auto uses = Append(mesh, world, tint, material && material->Mode == Blend::Add);
  if (!_passes.back().Target && Window::Current()->IsPaintedByProcessors()) AddStrokes(first, call, look, uses);
}

// ---- hiding parts

/// The pixels a rectangle covers; none when it doesn't stand upright on the screen.
std::optional<Area> Painter::Upright(const PaintPass& pass, const mat4& world, const Rect& rect) {
  vec2 corners[4]{rect.Min, {rect.Max.x, rect.Min.y}, rect.Max, {rect.Min.x, rect.Max.y}};
  for (auto& corner : corners) {
    vec4 seen = pass.ViewProjection * world * vec4(corner, 0, 1);
    if (seen.w <= 0) return std::nullopt;
    corner = pass.Pixels.Min + (vec2(seen) / seen.w + 1.f) / 2.f * pass.Pixels.Size();
  }
  auto near = [](float a, float b) { return std::abs(a - b) < 0.5f; };
  if (!near(corners[0].y, corners[1].y) || !near(corners[2].y, corners[3].y) || !near(corners[1].x, corners[2].x) ||
      !near(corners[3].x, corners[0].x)) {
    return std::nullopt;
  }
  return Area{ivec2(glm::round(glm::min(corners[0], corners[2]))), ivec2(glm::round(glm::max(corners[0], corners[2])))};
}

void Painter::SetCuts(const Cut* cuts) {
  _cuts = cuts;
  auto& pass = _passes.back();
  Area whole{ivec2(pass.Pixels.Min), ivec2(pass.Pixels.Max)};
  _look.Inside = whole;
  std::vector<Mask> masks;
  for (auto* cut = cuts; cut; cut = cut->Above) {
    if (cut->Clip) {
      auto bounds = cut->Clip->Bounds();
      bounds = {bounds.Min + vec2(cut->Padding.x, cut->Padding.y), bounds.Max - vec2(cut->Padding.z, cut->Padding.w)};
      bounds.Max = glm::max(bounds.Min, bounds.Max);
      if (auto pixels = Upright(pass, cut->Clip->World(), bounds)) {
        _look.Inside.From = glm::max(_look.Inside.From, pixels->From);
        _look.Inside.To = glm::max(_look.Inside.From, glm::min(_look.Inside.To, pixels->To));
      } else {
        masks.push_back({cut, bounds});
      }
    }
    if (cut->Mask) masks.push_back({cut, std::nullopt});
  }
  _look.Masks = std::uint8_t(masks.size());
  auto isShape = [](const Mask& mask) { return !mask.Box; };
  _look.IsCovered = std::ranges::any_of(masks, isShape);
  if (masks == _masks) return;
  _masks = std::move(masks);
  _masksLook = 0;
  if (_masks.empty()) return;

  // The stencil counts how many masks lie on a pixel, from the outermost inwards.
  Look look;
  look.Inside = whole;
  look.What = Step::ClearMasks;
  Start(look);
  size_t first = _count;
  look.What = Step::Mask;
  for (auto mask = _masks.rbegin(); mask != _masks.rend(); ++mask, ++look.Masks) {
    if (mask->Box) {
      MeshBuilder area;
      area.Plain(*mask->Box, ~0u);
      Start(look);
      Append(area, mask->By->Clip->World(), vec4(1), false);
    } else {
      auto& mesh = mask->By->Mask->Mesh();
      look.Picture = mesh.Picture.get();
      look.Cutoff = mask->By->Cutoff;
      _masksLook += (look.Picture ? look.Picture->Version() : 0) + std::bit_cast<std::uint32_t>(look.Cutoff);
      Start(look);
      Append(mesh, mask->By->Mask->Matrix(), vec4(1), false);
    }
  }
  _masksLook += HashBytes(_vertices.get() + first, (_count - first) * sizeof(Vertex));
  if (!_look.IsCovered) return;
  auto& shape = *std::ranges::find_if(_masks, isShape)->By->Mask;
  Start({.What = Step::Cover, .Picture = shape.Mesh().Picture.get(), .Inside = whole});
  Append(shape.Mesh(), shape.Matrix(), vec4(1), false);
}

}  // namespace Engine
