#pragma once
#include "base/Event.h"
#include "engine/graphics/Camera.h"
#include "engine/input/CameraGestures.h"

namespace Features::Farm {

namespace ScreenDiagonalCompensationTool {
inline constexpr float MinDynamicDiagonal = 6, MaxDynamicDiagonal = 10;  // inches

/// Infinite where the device doesn't tell its dots an inch.
float GetDiagonalInches();
/// Gives 1 on small screens and 0 on large ones.
float GetCompensationCoefficientFromScreenDiagonalInches();
}  // namespace ScreenDiagonalCompensationTool

/// Stands on the camera of a farm, with the components by which fingers and the wheel move that camera.
class FarmCamera : public Engine::Component {
 public:
  /// The first call for a camera adds all these components.
  static FarmCamera& Of(Engine::Camera& camera);

  Event<> PositionChanged;

  Engine::Camera& Camera() const { return *Owner().Get<Engine::Camera>(); }
  Engine::DragPan& Drag() const { return *Owner().Get<Engine::DragPan>(); }
  Engine::PinchZoom& Pinch() const { return *Owner().Get<Engine::PinchZoom>(); }
  Engine::WheelZoom& MouseWheel() const { return *Owner().Get<Engine::WheelZoom>(); }
  /// Without a plane the camera goes anywhere.
  void SetCameraBounds(Engine::Link<Engine::Node> plane);
  /// The nearest zoom: a larger screen shows more of the farm.
  float GetPinchClampMin() const;

  static void Describe(Fields<FarmCamera>&) {}

 protected:
  void OnUpdate() override;

 private:
  float _clampMinForWideScreen = 450, _clampMinDefault = 300;
  Engine::vec2 _oldPosition{0};
};

}  // namespace Features::Farm
