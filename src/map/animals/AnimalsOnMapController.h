#pragma once
#include "base/Cancellation.h"
#include "base/Need.h"
#include "base/Random.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "common/startup/ILoadingFunnel.h"
#include "framework/controllers/Controller.h"
#include "map/animals/AnimalSpots.h"
#include "map/animals/CheatZavMoveController.h"
#include "map/animals/ZavController.h"
#include "map/data/MapViewData.h"
#include "map/scene/field/MapViewHolder.h"
#include "store/piggy/api/IPiggyFacade.h"
#include "store/piggy/api/PiggyDoors.h"

namespace Features::AnimalsOnMap {

/// Places the piggy and the dog, once at each entry to the map. Their controllers stay as its children.
class AnimalsOnMapController : public Controller<> {
 public:
  static constexpr int BusyLevelsForCheckCount = 10, MinimumZavCropIndex = 3;

  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Optional<Piggy::IPiggyFacade> PiggyBank;
    Factory<Piggy::PiggyOnMapController> Piggy;
    Factory<ZavController> Zav;
    Factory<CheatZavMoveController> MoveZav;
    Ref<Map::Data::MapViewData> View;
    Ref<Map::Views::MapViewHolder> MapObject;
    Ref<IRandom> Random;
    Ref<Common::ILoadingFunnel> Funnel;
  };
  explicit AnimalsOnMapController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

  void RunPiggyOnMap(AnimalSpots& spots);
  Task<> RunZavOnMap(AnimalSpots& spots, CancellationToken token);
  void FillBusyPointsList(AnimalSpots& spots);
  /// A player who has won every level counts as standing on the last one of whichever map is shown.
  Common::MainMapLevelNumber GetLevelOfMarker() const;
  Engine::vec2 GetStonePosition(Common::MainMapLevelNumber level);

  Needs _use;
};

}  // namespace Features::AnimalsOnMap
