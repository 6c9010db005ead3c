/*
 * Equips a farm's camera with gesture components, derives its nearest zoom from the screen's
 * diagonal and reports movement. OnUpdate compares positions, so PositionChanged is raised for
 * gestures and animated aims alike.
 */
#include "presentation/farm/world/FarmCamera.h"

#include "engine/device/Device.h"
#include "engine/graphics/Screen.h"

namespace Features::Farm {

float ScreenDiagonalCompensationTool::GetDiagonalInches() {
  float density = Engine::Device().Facts.DotsPerInch;
  // Infinity is clamped to 10 inches below, so an unknown density counts as a large screen.
  return density > 0 ? glm::length(Engine::Screen::Size()) / density : std::numeric_limits<float>::infinity();
}

float ScreenDiagonalCompensationTool::GetCompensationCoefficientFromScreenDiagonalInches() {
  float diagonal = std::clamp(GetDiagonalInches(), MinDynamicDiagonal, MaxDynamicDiagonal);
  // An 8 inch screen gives (10 - 8) / (10 - 6) = 0.5, from which GetPinchClampMin makes 375,
  // half-way between 450 and 300.
  return (MaxDynamicDiagonal - diagonal) / (MaxDynamicDiagonal - MinDynamicDiagonal);
}

FarmCamera& FarmCamera::Of(Engine::Camera& camera) {
  auto& node = camera.Owner();
  node.GetOrAdd<Engine::DragPan>();
  node.GetOrAdd<Engine::PinchZoom>();
  node.GetOrAdd<Engine::WheelZoom>();
  node.GetOrAdd<Engine::CameraBounds>();  // last, so that it corrects the others
  return node.GetOrAdd<FarmCamera>();
}

void FarmCamera::SetCameraBounds(Engine::Link<Engine::Node> plane) {
  auto& bounds = *Owner().Get<Engine::CameraBounds>();
  bounds.SetPlane(plane);
  bounds.SetEnabled(bool(plane));
}

float FarmCamera::GetPinchClampMin() const {
  return std::lerp(_clampMinForWideScreen, _clampMinDefault,
                   ScreenDiagonalCompensationTool::GetCompensationCoefficientFromScreenDiagonalInches());
}

void FarmCamera::OnUpdate() {
  // Compares whole units: a move from 10.2 to 10.9 raises nothing, one to 11 does.
  auto position = glm::trunc(Engine::vec2(Owner().WorldPosition()));
  if (std::exchange(_oldPosition, position) != position) PositionChanged();
}

}  // namespace Features::Farm
