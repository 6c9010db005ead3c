#pragma once
#include "base/Disposables.h"
#include "base/Task.h"
#include "presentation/farm/world/FarmCamera.h"
#include "presentation/graphics/BoundBox.h"

namespace Features::Farm {

enum class CameraMovementType { Block, Drag, Aim };

struct MoveCameraRequest {
  Engine::vec3 TargetPosition{0};  ///< zero: no move. The camera keeps its own z
  float Duration = 0;
  bool IsNeedReturn = false;  ///< RestoreAim leads back to where the move began
};
struct ScaleCameraRequest {
  float TargetSize = 0;  ///< half of the view's height; 0: no zoom
  float Duration = 0;
  bool IsNeedReturn = false;
};
struct AimCameraRequest {
  MoveCameraRequest Move;
  ScaleCameraRequest Scale;
  bool IsCanInterrupt = false;  ///< by a finger on the screen
};

/// The camera of a farm for its states. Each farm has one for the life of the application; without a camera attached
/// nothing happens.
class FarmCameraViewModel : public Object {
 public:
  Event<> BreakAimInProcessEvent;
  Event<> CameraUpdated;  ///< it has moved or zoomed

  /// The camera is held still, and stays attached until the result is disposed.
  Ref<IDisposable> SetView(FarmCamera& farmCamera, Engine::Link<Engine::Node> cameraBounds);

  // While an aim moves or zooms the fingers don't; what is set meanwhile holds afterwards.
  CameraMovementType MovementType() const;
  void SetMovementType(CameraMovementType type);
  bool IsPinchActive() const { return _farmCamera && _isPinchWanted && !_zooms; }
  void SetPinchActive(bool isActive);
  float PinchClampMin() const { return _farmCamera ? _farmCamera->Pinch().ClampMin : 0; }
  void SetPinchClampMin(float size);
  /// Both break the aim. Then the player may drag and pinch, or may not.
  void Release();
  void Hold();

  /// Cancelled by a newer aim and by ResetAim; the camera then stays where it is.
  Task<> Aim(AimCameraRequest request, CancellationToken token = {});
  void AimImmediate(const AimCameraRequest& request);
  Task<> RestoreAim(float duration, CancellationToken token);
  void ResetAim();

  /// Keeps what the camera sees now for IsVisible.
  void UpdateFrustumExtremePoints();
  bool IsVisible(const Common::IBoundBoxView& boundBoxView) const;

 private:
  class Busy;
  Task<> AimMovement(MoveCameraRequest request, CancellationToken token);
  Task<> AimSize(ScaleCameraRequest request, CancellationToken token);
  void SwitchGestures();

  Engine::Link<FarmCamera> _farmCamera;
  CameraMovementType _movementType = CameraMovementType::Block;
  bool _isPinchWanted = false;
  int _moves = 0, _zooms = 0;  // under way
  CancellationSource _move, _zoom;
  Engine::vec3 _startPosition{0};
  float _startOrthographicSize = 0;
  Common::BoundBoxPoints _cameraFrustumExtremePoints{};
};

}  // namespace Features::Farm
