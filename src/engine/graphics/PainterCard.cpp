// How a collected picture comes onto the graphics card.
#include <epoxy/gl.h>

#include <cstddef>
#include <glm/gtc/type_ptr.hpp>

#include "engine/graphics/Painter.h"
#include "engine/graphics/Programs.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"

namespace Engine {

struct Painter::Card {
  Programs Shaders;
  std::uint32_t Buffers[3]{};  // vertices, indices, extra UV sets
  std::uint32_t Layout = 0;
  Ref<Texture> White;                       // for shaders that look at a picture where there is none
  Ref<Texture> NoField;                     // full everywhere, until there is text
  std::unique_ptr<RenderTexture> Coverage;  // made for the first shape that masks
  std::unique_ptr<RenderTexture> Ground;    // of the backdrop, made when it keeps something
  int Notes = 0;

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

  /// Processors that paint first note down what they are given: 64 KB for each change of programs or places, and for
  /// each hundred quads. The notes of a whole picture would take 16 MB, so they begin before it is complete.
  void TakeNote(int quads) {
    constexpr int kMost = 48, kQuads = 100;
    Notes += 1 + quads / kQuads;
    if (Notes < kMost) return;
    glFinish();
    Notes = 0;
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
void Painter::PreparePrograms() { _card->Shaders.PrepareCommon(); }

bool Painter::Finish() {
  bool isPicture = std::ranges::any_of(_passes, [](auto& pass) { return !pass.Target; });
  auto* frame = isPicture ? Window::Current()->Kept() : nullptr;
  auto places = isPicture ? FindStale(frame) : std::vector<Repaint>();
  Select(places);

  auto& card = *_card;
  glBindVertexArray(card.Layout);
  auto fill = [](std::uint32_t kind, std::uint32_t buffer, const void* from, size_t size) {
    glBindBuffer(kind, buffer);
    if (size) glBufferData(kind, long(size), from, GL_STREAM_DRAW);
  };
  fill(GL_ELEMENT_ARRAY_BUFFER, card.Buffers[1], _indices.data(), _indices.size() * sizeof _indices[0]);
  fill(GL_ARRAY_BUFFER, card.Buffers[0], _vertices.get(), _count * sizeof(Vertex));
  if (!_extras.empty()) fill(GL_ARRAY_BUFFER, card.Buffers[2], _extras.data(), _extras.size() * sizeof(vec4));
  auto* field = FieldOfLetters();
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, (field && field->Id() ? field : card.NoField.get())->Id());
  glActiveTexture(GL_TEXTURE0);
  if (frame) TakeGround(*frame, places);
  glEnable(GL_SCISSOR_TEST);
  for (auto& part : _parts) {
    if (part.Call == kBegin) {
      Begin(part);
    } else if (part.Call == kKeep) {
      KeepGround(part.Place);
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
    for (auto& place : places) Window::Current()->AddChange(place.Place);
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

static void Copy(const Area& place) {
  glBlitFramebuffer(place.From.x, place.From.y, place.To.x, place.To.y, place.From.x, place.From.y, place.To.x,
                    place.To.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

/// All before anything is painted, so that the driver only copies memory.
void Painter::TakeGround(const RenderTexture& frame, std::span<const Repaint> places) {
  for (auto& place : places) {
    if (place.Below != Repaint::Ground::Kept) continue;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _card->Ground->Frame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame.Frame());
    Copy(place.Place);
  }
}

void Painter::KeepGround(const Area& place) {
  auto& ground = _card->Ground;
  auto* frame = Window::Current()->Kept();
  if (!ground || ground->Size() != frame->Size()) {
    ground = std::make_unique<RenderTexture>(frame->Size());
  }
  SetScissor(place);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame->Frame());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, ground->Frame());
  Copy(place);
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
  if (!part.Clears) return;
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
  bool hasDepth = look.By && look.By->HasDepth;
  auto* target = _passes[size_t(part.Pass)].Target;
  if (!target) target = Window::Current()->Kept();
  if (target && (hasDepth || look.What == Step::ClearMasks)) target->AddStencil(hasDepth);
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
  int most = Window::Current()->IsPaintedByProcessors() ? 500 * 6 : part.Indices;
  for (int done = 0; done < part.Indices; done += most) {
    int indices = std::min(most, part.Indices - done);
    glDrawElements(GL_TRIANGLES, indices, GL_UNSIGNED_INT,
                   reinterpret_cast<void*>((part.FirstIndex + size_t(done)) * sizeof(std::uint32_t)));
    if (Window::Current()->IsPaintedByProcessors()) card.TakeNote(indices / 6);
  }
  if (call.Extras >= 0) {
    for (std::uint32_t set = 0; set < 3; ++set) glDisableVertexAttribArray(4 + set);
    card.SetLayout(0);
  }

  if (hasDepth) glDisable(GL_DEPTH_TEST);
  if (isMask) glColorMask(true, true, true, true);
}

}  // namespace Engine
