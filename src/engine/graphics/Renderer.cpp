#include "engine/graphics/Renderer.h"

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/ScreenCover.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Visibility.h"

namespace Engine {

static constexpr double kTimeWraps = 3600;  // seconds; shaders have too few digits for more

Renderer::Renderer() {
  _draws = FrameLoop::Main().Attach(FramePoint::Draw, [this] {
    if (DrawsEachFrame) Draw();
  });
  _resized = Screen::Resized.Subscribe([this] { _isStale = true; });
}
Renderer::~Renderer() = default;

void Renderer::Invalidate() {
  _isStale = true;
  _painter.Forget();
}

void Renderer::PaintAll(const PaintPass& pass, const Camera* camera, size_t from) {
  _painter.Begin(pass);
  ViewVolume view(pass.ViewProjection);
  auto& list = DrawList::Current();
  for (auto& entry : std::span(list.Entries()).subspan(from)) {
    auto& scope = list.ScopeOf(entry);
    if ((scope.Where == DrawScope::Place::Overlay) == bool(camera) || scope.Alpha <= 0) continue;
    auto& graphic = *entry.What;
    if ((camera && !camera->Shows(*entry.Where, scope.Only)) || !graphic.IsActiveAndEnabled()) continue;
    auto* material = graphic.CurrentMaterial().get();
    if (!view.Meets(graphic) && !(material && material->PlacesVertices())) continue;
    if (material && material->Moves) _isStale = true;
    _painter.Paint(graphic.Mesh(), graphic.Matrix(), scope.Alpha, material, graphic.PropertiesOrNone(), scope.Cuts);
  }
}

bool Renderer::Draw() {
  if (DrawList::Current().Refresh()) _isStale = true;
  if (!std::exchange(_isStale, false)) return false;
  static const PropertyId kTime("_Time");
  Material::Globals().Set(kTime, float(std::fmod(FrameLoop::Main().Now(), kTimeWraps)));
  auto cover = ScreenCover::Find();
  bool isCovered = cover < DrawList::Current().Entries().size(), isCleared = false;
  for (auto& camera : Camera::Enabled()) {
    PaintPass pass;
    pass.ViewProjection = camera->ViewProjection();
    pass.Target = camera->Target().get();
    if (isCovered && !pass.Target) continue;
    pass.Pixels = camera->PixelRect();
    pass.Clears = camera->Clears() == Camera::ClearMode::Color;
    pass.Background = camera->Background();
    if (!pass.Target && !std::exchange(isCleared, true)) pass.Clears = true;  // nothing lies below the first one
    PaintAll(pass, camera.Get(), 0);
  }
  PaintPass screen;
  screen.ViewProjection = Screen::Projection();
  screen.Pixels = {vec2(0), Screen::Size()};
  screen.Clears = !isCleared;
  screen.Background = {0, 0, 0, 1};
  PaintAll(screen, nullptr, isCovered ? cover : 0);
  if (!_painter.Finish()) return false;
  ++_pictures;
  return true;
}

void Renderer::PrepareCovered(std::chrono::steady_clock::time_point until) {
  auto& list = DrawList::Current();
  auto& entries = list.UpToDate();  // objects have gone since the picture
  size_t cover = ScreenCover::Find();
  if (cover == entries.size()) return;
  if (_pictures > 0 && !std::exchange(_isPrepared, true)) _painter.PreparePrograms();
  for (size_t i = 0; i < cover && std::chrono::steady_clock::now() < until; ++i) {
    auto& entry = entries[i];
    if (list.ScopeOf(entry).Alpha > 0 && entry.What->IsActiveAndEnabled()) entry.What->Mesh();
  }
}

void Renderer::DrawInto(RenderTexture& target, vec4 background, const std::function<void(Painter&)>& paint) {
  PaintPass pass;
  pass.Target = &target;
  pass.Pixels = {vec2(0), vec2(target.Size())};
  pass.Clears = true;
  pass.Background = background;
  _painter.Begin(pass);
  paint(_painter);
  _painter.Finish();
}

}  // namespace Engine
