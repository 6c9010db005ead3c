#include "map/animals/AnimalInstaller.h"

#include "base/Container.h"
#include "engine/scene/ComponentType.h"
#include "map/animals/AnimalsOnMapController.h"
#include "map/animals/CheatZavMoveController.h"
#include "map/animals/ZavController.h"
#include "map/animals/ZavMapView.h"
#include "map/scene/api/MapEntry.h"

namespace Features::AnimalsOnMap {

void InstallAnimalsOnMap(Container& container) {
  Engine::RegisterComponents<ZavMapView>();
  container.Bind<ZavController>();
  container.Bind<CheatZavMoveController>();
  container.Bind<AnimalsOnMapController>().Joins<Map::MapEntry>("AnimalsOnMapController");
}

}  // namespace Features::AnimalsOnMap
