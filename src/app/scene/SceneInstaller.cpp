#include "app/scene/SceneInstaller.h"

#include "base/Container.h"
#include "base/EnumNames.h"
#include "engine/input/Gestures.h"
#include "presentation/components/Controls.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OverlayCanvas.h"
#include "presentation/windows/UIWindow.h"
#include "tutorials/core/TutorialCanvas.h"

namespace Common {

// Where a screen has a second camera for its user interface, each sees what the other doesn't.
static std::uint32_t LayersOf(const Engine::Node& camera) {
  std::uint32_t ui = 1u << Engine::LayerNumber(LayerConsts::UI);
  if (camera.Name().ends_with("UI")) return ui;
  return camera.Parent()->Find(camera.Name() + "UI") ? ~ui : ~0u;
}

void InstallScene(Container& container, Engine::Node& scene) {
  auto cameras = std::make_shared<CameraSwitchViewModel>();
  for (auto& [value, name] : NamesOf<CameraId>()) {
    auto& camera = *scene.Find("Cameras/" + std::string(name))->Get<Engine::Camera>();
    camera.SetLayers(LayersOf(camera.Owner()));
    cameras->Add(CameraId(value), camera);
    container.Bind<Engine::Camera>(Self(&camera)).Id(CameraId(value));
  }
  container.Bind<CameraSwitchViewModel>(cameras).As<ICameraSwitchViewModel>();
  container.Bind<OverlayCanvas>(Self(scene.GetBelow<OverlayCanvas>())).As<IOverlayCanvas>();
  container.Bind<Engine::Gestures>(Self(scene.GetBelow<Engine::Gestures>()));
  container.Bind(Self(scene.GetBelow<Tutorial::TutorialCanvas>()));
  container.Bind<CanvasLocker>(Self(scene.GetBelow<CanvasLocker>()));
}

}  // namespace Common
