/*
 * Moves and zooms a farm's camera, by animation or at once, and decides when gestures may do so.
 * SetView attaches a camera held still; Release hands it to the player and Hold takes it back. The
 * wanted movement type is kept apart from the running aims, and SwitchGestures applies the outcome
 * whenever either changes. Without a camera, aims do nothing.
 */
#include "presentation/farm/world/FarmCameraViewModel.h"

#include "base/WhenAll.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Tween.h"

namespace Features::Farm {

using Engine::vec2;
using Engine::vec3;

/// Counts a move or a zoom as under way while it lives.
class FarmCameraViewModel::Busy {
 public:
  // A count instead of a flag: a replaced aim may end after its successor has begun, and must not
  // give the gestures back then. The count is raised before SwitchGestures reads it.
  Busy(FarmCameraViewModel& model, int& count) : _model(model), _count(++count) { _model.SwitchGestures(); }
  Busy(const Busy&) = delete;
  ~Busy() {
    --_count;
    _model.SwitchGestures();
  }

 private:
  FarmCameraViewModel& _model;
  int& _count;
};

Ref<IDisposable> FarmCameraViewModel::SetView(FarmCamera& farmCamera, Engine::Link<Engine::Node> cameraBounds) {
  _farmCamera = farmCamera;
  farmCamera.SetCameraBounds(cameraBounds);
  // Works on the camera just stored, so a new one starts out blocked.
  Hold();
  SetPinchClampMin(farmCamera.GetPinchClampMin());

  auto attached = std::make_shared<CompositeDisposable>();
  attached->Attach(farmCamera.Pinch().ZoomChanged.Subscribe(this, [this] { CameraUpdated(); }));
  attached->Attach(farmCamera.PositionChanged.Subscribe(this, [this] { CameraUpdated(); }));
  attached->Attach([self = Self(this)] {
    // Has to come before the camera is dropped, as SwitchGestures does nothing without one.
    self->Hold();
    if (auto camera = std::exchange(self->_farmCamera, nullptr)) camera->SetCameraBounds(nullptr);
  });
  return attached;
}

CameraMovementType FarmCameraViewModel::MovementType() const {
  if (!_farmCamera) return CameraMovementType::Block;
  // A running move overrides the wanted type without changing it, so that type returns when the
  // last move ends.
  return _moves ? CameraMovementType::Aim : _movementType;
}

void FarmCameraViewModel::SetMovementType(CameraMovementType type) {
  _movementType = type;
  SwitchGestures();
}

void FarmCameraViewModel::SetPinchActive(bool isActive) {
  _isPinchWanted = isActive;
  SwitchGestures();
}

void FarmCameraViewModel::SetPinchClampMin(float size) {
  if (_farmCamera) _farmCamera->Pinch().ClampMin = size;
}

void FarmCameraViewModel::Release() {
  ResetAim();
  SetMovementType(CameraMovementType::Drag);
  SetPinchActive(true);
}

void FarmCameraViewModel::Hold() {
  ResetAim();
  SetMovementType(CameraMovementType::Block);
  SetPinchActive(false);
}

void FarmCameraViewModel::SwitchGestures() {
  if (!_farmCamera) return;
  _farmCamera->Drag().SetEnabled(MovementType() == CameraMovementType::Drag);
  // The component itself is not disabled, since AimSize drives its Zoom.
  _farmCamera->Pinch().TakesFingers = IsPinchActive();
  _farmCamera->MouseWheel().SetEnabled(IsPinchActive());
}

Task<> FarmCameraViewModel::Aim(AimCameraRequest request, CancellationToken token) {
  if (!_farmCamera) co_return;
  Subscription touches;
  if (auto* gestures = Engine::Gestures::Active(); gestures && request.IsCanInterrupt) {
    // A touch cancels both the move and the zoom; the subscription lasts as long as this
    // coroutine.
    touches = gestures->FingerDown.Subscribe(this, [this](const Engine::Finger&) { ResetAim(); });
  }
  co_await WhenAll(TaskList(AimMovement(request.Move, token), AimSize(request.Scale, token)));
}

Task<> FarmCameraViewModel::AimMovement(MoveCameraRequest request, CancellationToken token) {
  // The zero vector stands for no move, which lets a request zoom alone.
  if (request.TargetPosition == vec3(0)) co_return;
  auto& node = _farmCamera->Owner();
  if (request.IsNeedReturn) _startPosition = node.WorldPosition();
  // The new source is in place before the old move is cancelled, so the tween below gets a token
  // of its own.
  std::exchange(_move, CancellationSource::Linked({token})).Cancel();
  Busy moving(*this, _moves);
  // The camera keeps its own depth; the z of the request is ignored.
  vec3 target(vec2(request.TargetPosition), node.WorldPosition().z);
  co_await MoveWorldTo(node, target, request.Duration).By(Engine::Ease::InOutSine).Await(_move.Token());
}

Task<> FarmCameraViewModel::AimSize(ScaleCameraRequest request, CancellationToken token) {
  if (request.TargetSize <= 0) co_return;
  if (request.IsNeedReturn) _startOrthographicSize = _farmCamera->Camera().OrthographicSize();
  std::exchange(_zoom, CancellationSource::Linked({token})).Cancel();
  Busy zooming(*this, _zooms);
  auto& pinch = _farmCamera->Pinch();
  auto zoom = [&pinch](float size) { pinch.Zoom = size; };
  co_await Engine::TweenValue(pinch, pinch.Zoom, pinch.Clamped(request.TargetSize), request.Duration, zoom)
      .By(Engine::Ease::InOutSine)
      .Await(_zoom.Token());
}

void FarmCameraViewModel::AimImmediate(const AimCameraRequest& request) {
  if (!_farmCamera) return;
  auto& node = _farmCamera->Owner();
  if (auto target = request.Move.TargetPosition; target != vec3(0)) {
    node.SetWorldPosition({vec2(target), node.WorldPosition().z});
  }
  if (float size = request.Scale.TargetSize; size > 0) {
    auto& pinch = _farmCamera->Pinch();
    // Sets the camera's size along with the pinch's zoom, so UpdateFrustumExtremePoints can read
    // the new size straight away.
    _farmCamera->Camera().SetOrthographicSize(pinch.Zoom = pinch.Clamped(size));
  }
}

Task<> FarmCameraViewModel::RestoreAim(float duration, CancellationToken token) {
  if (!_farmCamera) return {};
  // The exchange uses up the stored start: a second call finds zeros, which Aim takes for no move
  // and no zoom.
  return Aim({{std::exchange(_startPosition, vec3(0)), duration}, {std::exchange(_startOrthographicSize, 0), duration}},
             std::move(token));
}

void FarmCameraViewModel::ResetAim() {
  if (!_farmCamera) return;
  _move.Cancel();
  _zoom.Cancel();
  BreakAimInProcessEvent();
}

void FarmCameraViewModel::UpdateFrustumExtremePoints() {
  if (!_farmCamera) return;
  auto half = Common::GetOrthoCameraHalfSize(_farmCamera->Camera());
  _cameraFrustumExtremePoints = Common::GetExtremePoints(_farmCamera->Owner().WorldPosition(), {half.y, half.x});
}

bool FarmCameraViewModel::IsVisible(const Common::IBoundBoxView& boundBoxView) const {
  // Compares with the points of the last UpdateFrustumExtremePoints, so after a camera move that
  // has to be called again before the result is current.
  auto box = Common::GetExtremePoints(boundBoxView.BoundBoxWorldPosition(), boundBoxView.BoundBoxSize() / 2.f);
  return Common::AABBTest(box, _cameraFrustumExtremePoints);
}

}  // namespace Features::Farm
