#include "common/scene/ScreenRatio.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/CanvasScaler.h"

namespace Common {

static constexpr glm::vec2 kReferenceResolution(2048, 1152);

float CanvasExtension::GetSurfaceRatio() {
  auto size = Engine::Screen::Size();
  return size.x / size.y;
}

float CanvasExtension::GetBoardRatio() { return std::min(GetSurfaceRatio(), 2.4f); }

bool CanvasExtension::IsWideScreenRatio(float aspect) { return aspect > WideScreenRatio; }

Subscription CanvasExtension::MatchScreen(Engine::CanvasScaler& canvas) {
  auto match = [canvas = Engine::Link(canvas)] {
    if (canvas) canvas->SetMatchWidthOrHeight(IsWideScreenRatio(GetSurfaceRatio()) ? 1 : 0);
  };
  match();
  return Engine::Screen::Resized.Subscribe(match);
}

float CanvasExtension::GetScaleFactor() {
  constexpr float kNarrowest = 1.25f;  // on a narrower screen larger cards would reach over its sides
  return 1 - 0.375f * (std::max(GetBoardRatio(), kNarrowest) - 1.3333334f);
}

glm::vec3 CanvasExtension::GetPlayfieldScaleFactor() {
  // Canvases match the width, but on wide screens the height.
  float ratio = GetBoardRatio();
  float widening = IsWideScreenRatio(ratio) ? ratio * kReferenceResolution.y / kReferenceResolution.x : 1;
  return glm::vec3(widening * GetScaleFactor());
}

}  // namespace Common
