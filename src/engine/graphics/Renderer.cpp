#include "engine/graphics/Renderer.h"

#include <glm/gtc/matrix_transform.hpp>

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Texture.h"

namespace Engine {

Renderer::Renderer() {
  _draws = FrameLoop::Main().Attach(FramePoint::Draw, [this] {
    if (DrawsEachFrame) return void(Draw());
    if (DrawList::Current().Refresh()) _isStale = true;
  });
  _resized = Screen::Resized.Subscribe([this] { _isStale = true; });
}
Renderer::~Renderer() = default;

static void PaintAll(Painter& painter, const PaintPass& pass, const Camera* camera) {
  painter.Begin(pass);
  auto& list = DrawList::Current();
  for (auto& entry : list.Entries()) {
    auto& scope = list.ScopeOf(entry);
    if (camera) {
      if (scope.Where == DrawScope::Place::Overlay || (scope.Only && scope.Only != camera)) continue;
      if (!(camera->Layers() >> entry.Where->Layer & 1)) continue;
    } else if (scope.Where != DrawScope::Place::Overlay) {
      continue;
    }
    auto& graphic = *entry.What;
    painter.Paint(graphic.Mesh(), graphic.Matrix(), scope.Alpha, graphic.CurrentMaterial().get(),
                  graphic.PropertiesOrNone(), scope.Cuts);
  }
}

bool Renderer::Draw() {
  if (DrawList::Current().Refresh()) _isStale = true;
  if (!std::exchange(_isStale, false)) return false;
  bool isCleared = false;
  for (auto& camera : Camera::Enabled()) {
    PaintPass pass;
    pass.ViewProjection = camera->ViewProjection();
    pass.Target = camera->Target().get();
    pass.Pixels = camera->PixelRect();
    pass.Clears = camera->Clears() == Camera::ClearMode::Color;
    pass.Background = camera->Background();
    if (!pass.Target && !std::exchange(isCleared, true)) pass.Clears = true;  // nothing lies below the first one
    PaintAll(_painter, pass, camera.Get());
  }
  PaintPass screen;
  screen.ViewProjection = glm::ortho(0.f, Screen::Size().x, 0.f, Screen::Size().y, -1e5f, 1e5f);
  screen.Pixels = {vec2(0), Screen::Size()};
  screen.Clears = !isCleared;
  screen.Background = {0, 0, 0, 1};
  PaintAll(_painter, screen, nullptr);
  _painter.Finish();
  ++_pictures;
  return true;
}

void Renderer::DrawInto(const RenderTexture& target, vec4 background, const std::function<void(Painter&)>& paint) {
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
