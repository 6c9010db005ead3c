/*
 * Makes the farm's building blocks available in two ways: the component types are registered with
 * the engine, and the controllers are bound in the container, from which others obtain them.
 */
#include "presentation/farm/FarmViewsInstaller.h"

#include "base/Container.h"
#include "presentation/farm/requests/ErrorPopup.h"
#include "presentation/farm/world/FarmAreaControllers.h"
#include "presentation/farm/world/FarmChapterAreaView.h"

namespace Features::Farm {

void InstallFarmViews(Container& container) {
  Engine::RegisterComponents<FarmItemView, FarmChapterAreaView, ErrorPopupView>();
  container.Bind<FarmCameraController>();
  container.Bind<FarmAreaSpawnViewController>();
  container.Bind<FarmAreaFrustumCullingController>();
  container.Bind<ErrorPopupControllerWithResult>();
}

}  // namespace Features::Farm
