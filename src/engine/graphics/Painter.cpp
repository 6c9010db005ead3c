#include "engine/graphics/Painter.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <cstring>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

#include "engine/content/BundleFormat.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Programs.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"

namespace Engine {

static const PropertyId kColor("_Color"), kMainTex("_MainTex"), kField("_Field");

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

struct Painter::Card {
  Programs Shaders;
  std::uint32_t Buffers[3]{};  // vertices, indices, extra UV sets
  std::uint32_t Layout = 0;
  Ref<Texture> White;                       // for shaders that look at a picture where there is none
  Ref<Texture> NoField;                     // full everywhere, until there is text
  std::unique_ptr<RenderTexture> Coverage;  // made for the first shape that masks

  Card() {
    glGenBuffers(3, Buffers);
    glGenVertexArrays(1, &Layout);
    glBindVertexArray(Layout);
    for (std::uint32_t i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, Buffers[1]);
    SetLayout(0);
    std::uint8_t full[4]{255, 255, 255, 255};
    White = std::make_shared<Texture>(ivec2(1), TextureOptions(), full);
    NoField = std::make_shared<Texture>(ivec2(1), TextureOptions{PixelFormat::Red}, full);
  }
  ~Card() {
    glDeleteBuffers(3, Buffers);
    glDeleteVertexArrays(1, &Layout);
  }

  void SetLayout(size_t firstVertex) const {
    glBindBuffer(GL_ARRAY_BUFFER, Buffers[0]);
    auto set = [&](std::uint32_t index, int count, std::uint32_t type, size_t offset) {
      glVertexAttribPointer(index, count, type, type != GL_FLOAT, sizeof(Vertex),
                            reinterpret_cast<void*>(firstVertex * sizeof(Vertex) + offset));
    };
    set(0, 3, GL_FLOAT, offsetof(Vertex, Position));
    set(1, 2, GL_FLOAT, offsetof(Vertex, Uv));
    set(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Color));
    set(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Paint));
  }
};

static void SetScissor(const Area& place) {
  glScissor(place.From.x, place.From.y, place.To.x - place.From.x, place.To.y - place.From.y);
}

static void SetBlending(Blend mode) {
  glEnable(GL_BLEND);
  switch (mode) {
    case Blend::Cover: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Add: return glBlendFunc(GL_ONE, GL_ONE);
    case Blend::Multiply: return glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Replace: return glBlendFunc(GL_ONE, GL_ZERO);
  }
}

Painter::Painter() : _card(std::make_unique<Card>()) {}
Painter::~Painter() = default;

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
  std::uint8_t uses = 0;
  auto place = [&](const Vertex& from, Vertex& into) {
    uses |= from.Paint.IsField ? Programs::Field : Programs::Pictures;
    vec4 position = x * from.Position.x + y * from.Position.y + z * from.Position.z + origin;
    into = {vec3(position), from.Uv, isTinted ? Pack(Unpack(from.Color) * tint) : from.Color, from.Paint};
    if (glows) into.Paint.Glow = 255;
  };
  if (mesh.Indices.empty()) {
    for (size_t i = 0; i < count; ++i) place(mesh.Vertices[i], to[i]);
  } else {  // a triangle is a quad whose last two corners are one
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3, to += 4) {
      for (size_t corner = 0; corner < 3; ++corner) place(mesh.Vertices[mesh.Indices[i + corner]], to[corner]);
      to[3] = to[2];
    }
  }
  // Pictures and letters go together unless one of them is so much that a quicker program is worth a call of its own.
  constexpr std::uint32_t kMany = 200;
  if (auto& last = _calls.back(); last.Quads >= kMany && last.Uses != uses && last.Extras < 0) {
    _calls.push_back({last.How, last.Pass, last.First + last.Quads});
  }
  _calls.back().Quads += std::uint32_t(count / 4);
  _calls.back().Uses |= uses;
  return uses;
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

void Painter::Paint(const MeshBuilder& mesh, const mat4& world, float alpha, const Material* material,
                    const PropertyBlock* values, const Cut* cuts) {
  if (mesh.IsEmpty() || alpha <= 0) return;
  if (cuts != _cuts) SetCuts(cuts);
  Look look = _look;
  vec4 tint(1, 1, 1, alpha);
  look.Picture = mesh.Picture.get();
  if (auto* texture = values ? values->FindTexture(kMainTex) : nullptr) look.Picture = texture->get();
  if (material && !look.Picture) {
    if (auto* texture = material->Values.FindTexture(kMainTex)) look.Picture = texture->get();
  }
  if (material && !material->IsCommon()) {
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
  auto uses = Append(mesh, world, tint, material && material->Mode == Blend::Add);
  if (!_passes.back().Target && Window::Current()->Kept()) AddStrokes(first, look, uses);
}

// Two strokes with the same look paint the same: it comes from all that the card is given for them.
void Painter::AddStrokes(std::uint32_t first, const Look& look, std::uint8_t uses) {
  auto version = [](const Texture* texture) { return texture ? texture->Version() : 0; };
  auto* field = Material::Globals().FindTexture(kField);
  std::uint64_t all[]{std::uint64_t(_passes.size()) << 32 | look.Masks,
                      _masksLook,
                      HashBytes(&look.Inside, sizeof look.Inside),
                      look.By || uses & Programs::Pictures ? version(look.Picture) : 0,
                      (look.By || uses & Programs::Field) && field ? version(field->get()) : 0,
                      0,
                      0,
                      0};
  if (look.By) {
    all[5] = ProgramOf(look, uses).LookOf({look.Values, &look.By->Values, &Material::Globals()});
    all[6] = std::uint64_t(look.By->Mode) << 1 | std::uint64_t(look.By->HasDepth);
    if (int extras = _calls.back().Extras; extras >= 0) {
      all[7] = HashBytes(&_extras[size_t(extras)], (_extras.size() - size_t(extras)) * sizeof(vec4));
    }
  }
  std::uint64_t both[]{HashBytes(all, sizeof all), 0};
  for (; first < _count / 4; ++first) {
    both[1] = HashBytes(&_vertices[first * 4], 4 * sizeof(Vertex));
    _strokes.push_back({HashBytes(both, sizeof both), first, int(_calls.size()) - 1});
  }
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

// ---- what is painted of it

Area Painter::Measure(const Stroke& stroke) const {
  auto& call = _calls[size_t(stroke.Call)];
  auto& pass = _passes[size_t(call.Pass)];
  auto& inside = call.How.Inside;
  if (call.How.By && call.How.By->PlacesVertices()) return inside;
  vec2 least(inside.To), most(inside.From);
  for (auto& corner : std::span(&_vertices[stroke.Quad * 4], 4)) {
    vec4 seen = pass.ViewProjection * vec4(corner.Position, 1);
    if (seen.w <= 0) return inside;
    vec2 pixel = pass.Pixels.Min + (vec2(seen) / seen.w + 1.f) / 2.f * pass.Pixels.Size();
    least = glm::min(least, pixel);
    most = glm::max(most, pixel);
  }
  least = glm::max(least, vec2(inside.From));
  most = glm::min(most, vec2(inside.To));
  return Area{ivec2(glm::floor(least)), ivec2(glm::ceil(most))}.Within(inside);
}

/// Where the window's picture has to be painted.
std::vector<Area> Painter::FindStale(const RenderTexture* frame) {
  Area all{ivec2(0), ivec2(Screen::Size())};
  if (!frame) return {all};
  std::uint64_t passes = 0;
  for (auto& pass : _passes) {
    if (pass.Target) continue;
    std::uint64_t parts[]{passes, HashBytes(&pass.ViewProjection, sizeof pass.ViewProjection),
                          HashBytes(&pass.Pixels, sizeof pass.Pixels),
                          pass.Clears ? HashBytes(&pass.Background, sizeof pass.Background) : 0};
    passes = HashBytes(parts, sizeof parts);
  }
  bool isKept = _shown == frame->Version() && _passesBefore == passes;
  _passesBefore = passes;
  if (!isKept) _strokesBefore.clear();
  auto stale = FindChanges(_strokesBefore, _strokes, all.To, [this](auto& stroke) { return Measure(stroke); });
  return isKept ? stale : std::vector{all};
}

/// Adds what a pass paints in one place.
void Painter::Select(int pass, const Area& place) {
  auto add = [this](Part& part, std::uint32_t first, std::uint32_t quads) {
    auto& call = _calls[size_t(part.Call)];
    if (call.Extras >= 0) first -= call.First;
    for (auto at = first * 4, end = at + quads * 4; at < end; at += 4) {
      _indices.insert(_indices.end(), {at, at + 1, at + 2, at + 2, at + 3, at});
    }
    part.Indices += int(quads * 6);
  };
  auto calls = std::ranges::equal_range(_calls, pass, {}, &Call::Pass);
  auto first = _parts.size();
  bool isMasked = false;  // something that comes later
  for (auto call = calls.end(); call != calls.begin();) {
    --call;
    Part part{pass, int(call - _calls.begin()), place.Within(call->How.Inside), _indices.size()};
    if (part.Place.IsEmpty()) continue;
    auto strokes = std::ranges::equal_range(_strokes, part.Call, {}, &Stroke::Call);
    if (call->How.What != Step::Paint) {
      if (!isMasked) continue;
      isMasked = call->How.What != Step::ClearMasks;
      add(part, call->First, call->Quads);
    } else if (strokes.empty()) {
      add(part, call->First, call->Quads);
    } else {
      for (auto& stroke : strokes) {
        if (stroke.Place.Meets(place)) add(part, stroke.Quad, 1);
      }
      if (part.Indices == 0) continue;
    }
    isMasked |= call->How.Masks > 0;
    _parts.push_back(part);
  }
  _parts.push_back({pass, -1, place});
  std::reverse(_parts.begin() + long(first), _parts.end());
}

// ---- the graphics card

bool Painter::Finish() {
  bool isPicture = std::ranges::any_of(_passes, [](auto& pass) { return !pass.Target; });
  auto* frame = isPicture ? Window::Current()->Kept() : nullptr;
  auto places = isPicture ? FindStale(frame) : std::vector<Area>();
  for (int pass = 0; pass < int(_passes.size()); ++pass) {
    auto& pixels = _passes[size_t(pass)].Pixels;
    if (_passes[size_t(pass)].Target) Select(pass, {ivec2(pixels.Min), ivec2(pixels.Max)});
  }
  for (auto& place : places) {
    for (int pass = 0; pass < int(_passes.size()); ++pass) {
      if (!_passes[size_t(pass)].Target) Select(pass, place);
    }
  }

  auto& card = *_card;
  glBindVertexArray(card.Layout);
  auto fill = [](std::uint32_t kind, std::uint32_t buffer, const void* from, size_t size) {
    glBindBuffer(kind, buffer);
    if (size) glBufferData(kind, long(size), from, GL_STREAM_DRAW);
  };
  fill(GL_ELEMENT_ARRAY_BUFFER, card.Buffers[1], _indices.data(), _indices.size() * sizeof _indices[0]);
  fill(GL_ARRAY_BUFFER, card.Buffers[0], _vertices.get(), _count * sizeof(Vertex));
  if (!_extras.empty()) fill(GL_ARRAY_BUFFER, card.Buffers[2], _extras.data(), _extras.size() * sizeof(vec4));
  auto* field = Material::Globals().FindTexture(kField);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, field && *field && (*field)->Id() ? (*field)->Id() : card.NoField->Id());
  glActiveTexture(GL_TEXTURE0);
  glEnable(GL_SCISSOR_TEST);
  for (auto& part : _parts) {
    if (part.Call < 0) {
      Begin(part);
    } else if (_calls[size_t(part.Call)].How.What == Step::Cover) {
      DrawCoverage(part);
    } else {
      Draw(part);
    }
  }
  glDisable(GL_SCISSOR_TEST);
  card.Shaders.ForgetPasses();

  _last = {int(_calls.size()), int(_count / 4)};
  if (frame) {
    if (!places.empty()) frame->MarkChanged();
    _strokesBefore.swap(_strokes);
    _strokes.clear();
    _shown = frame->Version();
  }
  bool isAnyPainted = !_parts.empty();
  _passes.clear();
  _calls.clear();
  _extras.clear();
  _parts.clear();
  _indices.clear();
  _count = 0;
  return isAnyPainted;
}

std::uint32_t Painter::FrameOf(int pass) const {
  auto* target = _passes[size_t(pass)].Target;
  return target ? target->Frame() : Window::Current()->BeginPicture();
}

/// The pass goes to its target, and what lies there is wiped off where it says so.
void Painter::Begin(const Part& part) {
  auto& pass = _passes[size_t(part.Pass)];
  glBindFramebuffer(GL_FRAMEBUFFER, FrameOf(part.Pass));
  ivec2 from(pass.Pixels.Min), size(pass.Pixels.Size());
  glViewport(from.x, from.y, size.x, size.y);
  if (!pass.Clears) return;
  SetScissor(part.Place.Within({from, from + size}));
  auto color = pass.Background;
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Painter::DrawCoverage(const Part& part) {
  auto& coverage = _card->Coverage;
  ivec2 size = glm::max(_calls[size_t(part.Call)].How.Inside.To, coverage ? coverage->Size() : ivec2(1));
  if (!coverage || coverage->Size() != size) coverage = std::make_unique<RenderTexture>(size, PixelFormat::Red);
  glBindFramebuffer(GL_FRAMEBUFFER, coverage->Frame());
  SetScissor(part.Place);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  Draw(part);
  glActiveTexture(GL_TEXTURE0 + Programs::kCoverageUnit);
  glBindTexture(GL_TEXTURE_2D, coverage->Id());
  glActiveTexture(GL_TEXTURE0);
  glBindFramebuffer(GL_FRAMEBUFFER, FrameOf(part.Pass));
}

Program& Painter::ProgramOf(const Look& look, std::uint8_t uses) {
  auto& shaders = _card->Shaders;
  if (look.What == Step::Mask) return shaders.Masking();
  if (look.What == Step::Cover) return shaders.Covering();
  if (look.IsCovered) return shaders.Covered(look.By);
  return look.By ? shaders.Get(look.By->ShaderName(), look.By->Keywords()) : shaders.Common(uses);
}

void Painter::Draw(const Part& part) {
  auto& call = _calls[size_t(part.Call)];
  auto& look = call.How;
  auto& card = *_card;
  SetScissor(part.Place);
  if (look.What == Step::ClearMasks) {
    glClear(GL_STENCIL_BUFFER_BIT);
    return;
  }
  if (!part.Indices) return;

  bool isMask = look.What == Step::Mask;
  auto& program = ProgramOf(look, call.Uses);
  glUseProgram(program.Id);
  if (program.LastPass != call.Pass) {
    program.LastPass = call.Pass;
    glUniformMatrix4fv(program.ViewProjection, 1, false, glm::value_ptr(_passes[size_t(call.Pass)].ViewProjection));
  }
  glBindTexture(GL_TEXTURE_2D, look.Picture ? look.Picture->Id() : card.White->Id());
  if (look.By) program.Apply({look.Values, &look.By->Values, &Material::Globals()});

  if (isMask || look.Masks) {
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, look.Masks, 255);
    glStencilOp(GL_KEEP, GL_KEEP, isMask ? GL_INCR : GL_KEEP);
  } else {
    glDisable(GL_STENCIL_TEST);
  }
  if (isMask) {
    glUniform1f(program.Cutoff, look.Cutoff);
    glColorMask(false, false, false, false);
  }
  SetBlending(look.By ? look.By->Mode : Blend::Cover);
  bool hasDepth = look.By && look.By->HasDepth;
  if (hasDepth) {
    glEnable(GL_DEPTH_TEST);
    glClear(GL_DEPTH_BUFFER_BIT);
  }

  if (call.Extras >= 0) {
    card.SetLayout(call.First * 4);
    glBindBuffer(GL_ARRAY_BUFFER, card.Buffers[2]);
    for (std::uint32_t set = 0; set < 3; ++set) {
      glEnableVertexAttribArray(4 + set);
      glVertexAttribPointer(4 + set, 4, GL_FLOAT, false, 3 * sizeof(vec4),
                            reinterpret_cast<void*>((size_t(call.Extras) + set) * sizeof(vec4)));
    }
  }
  glDrawElements(GL_TRIANGLES, part.Indices, GL_UNSIGNED_INT, reinterpret_cast<void*>(part.FirstIndex * 4));
  if (call.Extras >= 0) {
    for (std::uint32_t set = 0; set < 3; ++set) glDisableVertexAttribArray(4 + set);
    card.SetLayout(0);
  }

  if (hasDepth) glDisable(GL_DEPTH_TEST);
  if (isMask) glColorMask(true, true, true, true);
}

}  // namespace Engine
