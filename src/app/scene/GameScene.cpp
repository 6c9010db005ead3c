#include "app/scene/GameScene.h"

#include "base/Container.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasScaler.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OverlayCanvas.h"

namespace Common {

static constexpr int kAboveAllScreens = 900;  // below the splash screen

static Ref<OverlayCanvas> MakeOverlayCanvas() {
  auto& node = Engine::Scene::Current().Root().Add("OverlayCanvas");
  auto& canvas = node.Add<Engine::Canvas>();
  canvas.SetOrder(kAboveAllScreens);
  auto& scaler = node.Add<Engine::CanvasScaler>();
  scaler.SetReferenceResolution({2048, 1289});
  scaler.SetMatchMode(Engine::CanvasScaler::Match::Expand);
  return Self(&node.Add<OverlayCanvas>());
}

/// The canvas of the level chooses the camera's angle; cards turn before it in perspective.
static Engine::Camera& MakePlayfieldCamera() {
  auto& camera = Engine::Scene::Current().Root().Add("PlayfieldCamera").Add<Engine::Camera>();
  camera.SetOrthographic(false);
  camera.SetPlanes(1, 10000);
  return camera;
}

void InstallGameScene(Container& container) {
  container.Bind(MakeOverlayCanvas()).As<IOverlayCanvas>();
  auto cameras = std::make_shared<CameraSwitchViewModel>();
  cameras->Add(CameraId::Playfield, MakePlayfieldCamera());
  container.Bind(cameras).As<ICameraSwitchViewModel>();
}

}  // namespace Common
