/*
 * Binds the farm's two tutorial controllers: one joins the map's steps under its row name, the
 * other stands in for the farm's lesson interface.
 */
#include "tutorials/farm/FarmTutorialsInstaller.h"

#include "base/Container.h"
#include "tutorials/farm/FarmLessonControllerImplementation.h"
#include "tutorials/farm/TutorialFarmLobbyBadgeController.h"

namespace Common::Tutorial {

void InstallFarmTutorials(Container& container) {
  container.Bind<TutorialFarmLobbyBadgeController>().Joins<MapTutorials>("FarmLobbyBadge");
  container.Bind<FarmLessonControllerImplementation>().As<Features::Farm::FarmLessonController>();
}

}  // namespace Common::Tutorial
