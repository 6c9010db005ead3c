#include "playfield/views/canvas/CanvasScalers.h"

#include <glm/trigonometric.hpp>

#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/VectorFields.h"
#include "engine/ui/Canvas.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/windows/info/InfoViews.h"

namespace Features::Playfield::Views {
using Engine::vec2;
using Engine::vec3;
namespace CanvasExtension = Common::CanvasExtension;

static constexpr vec2 kReferenceResolution(2048, 1152);

void PlayfieldCanvasScaler::Describe(Fields<PlayfieldCanvasScaler>& f) {
  f("_baseBottomElementsPosition", &PlayfieldCanvasScaler::_baseBottomElementsPosition);
  f("_trayPositionAnchoredToBottomElements", &PlayfieldCanvasScaler::_trayPositionAnchoredToBottomElements);
  f("_undoPositionAnchoredToBottomElements", &PlayfieldCanvasScaler::_undoPositionAnchoredToBottomElements);
}

/// The plane of the canvas is seen with one scene unit a canvas unit: flights reckon in both.
void PlayfieldCanvasScaler::FitCamera() {
  auto& canvas = Owner().Get<PlayfieldCanvas>()->Canvas();
  auto* camera = canvas.ViewCamera();
  if (!camera || camera->IsOrthographic()) return;
  float height = Engine::Screen::Size().y / canvas.ScaleFactor();
  camera->SetFieldOfView(glm::degrees(2 * std::atan(height / 2 / canvas.PlaneDistance())));
}

void PlayfieldCanvasScaler::Fit() {
  FitCamera();
  float ratio = CanvasExtension::GetBoardRatio();
  if (ratio == _aspect) return;
  _aspect = ratio;
  auto& canvas = *Owner().Get<PlayfieldCanvas>();
  Owner().Get<Engine::CanvasScaler>()->SetMatchWidthOrHeight(CanvasExtension::IsWideScreenRatio(ratio));
  FitCamera();
  vec3 scale = CanvasExtension::GetPlayfieldScaleFactor();
  canvas.PlayfieldTransform().Parent()->SetScale(scale);
  canvas.ExtraWildCardHolder().CanvasScale().SetScale(scale);
  SetLocationPositions(CanvasExtension::GetScaleFactor(), ratio);
}

void PlayfieldCanvasScaler::SetLocationPositions(float scaleFactor, float displayRatio) {
  auto& canvas = *Owner().Get<PlayfieldCanvas>();
  float lowerEdge = 1536 / displayRatio * 1.3333334f * -0.5f / scaleFactor;
  float distance = kReferenceResolution.y * -0.5f * 1.2f - _baseBottomElementsPosition;
  vec3 bottom(0, lowerEdge - distance, 0), tray = bottom + _trayPositionAnchoredToBottomElements;
  vec3 stack(-tray.x, tray.y, 0);
  canvas.BottomElements().SetPosition(bottom);
  canvas.TrayTransform().SetPosition(tray);
  canvas.StackTransform().SetPosition(stack);
  canvas.UndoPriceView().Owner().SetPosition(stack + _undoPositionAnchoredToBottomElements);
}

void AnchoredCanvasScaler::Describe(Fields<AnchoredCanvasScaler>& f) {
  f.Base<CanvasScaler>();
  f("_topOffset", &AnchoredCanvasScaler::_topOffset);
  f("_bottomOffset", &AnchoredCanvasScaler::_bottomOffset);
}
vec2 AnchoredCanvasScaler::Room() const { return CanvasScaler::Room() - vec2(0, _topOffset + _bottomOffset); }

}  // namespace Features::Playfield::Views
