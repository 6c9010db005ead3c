#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/world/MapIndex.h"
#include "map/data/MapViewData.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapMachine.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/scene/api/MapRequests.h"
#include "map/scene/canvas/MapCanvas.h"

namespace Features::Hub {
using PlayerRepository = Common::IRepository<Common::IUnmappedPlayerDataPart>;
using CropRepository = Common::IRepository<Common::ICropDataPart>;
using TutorialRepository = Common::IRepository<Common::ITutorialDataPart>;

/// Makes the requests that name places on the map that is shown.
class MapPlaces : public Object {
 public:
  struct Needs {
    Ref<PlayerRepository> Player;
    Ref<CropRepository> Crops;
    Ref<TutorialRepository> Tutorials;
    Ref<Map::Data::MapViewData> View;
    Ref<Map::Views::MapCanvas> Canvas;
  };
  explicit MapPlaces(Needs needs) : _use(std::move(needs)) {}

  Engine::Link<Engine::Node> Canvas() const { return _use.Canvas->OwnerLink(); }
  Common::CropLevelIndex LatestLevel() const;
  /// A level without a stone on this map lies beyond its right end.
  Engine::vec2 GetLevelStonePosition(const Common::CropLevelIndex& level) const;
  LevelProposal::MainMapLevelProposalStateEvent GetLevelProposal(const Common::CropLevelIndex& level,
                                                                 bool shouldRefreshSkipOption) const;
  Common::RequestCropUnlockStateEvent GetCropUnlockRequest(const Common::RootMapStatePayload& payload) const;

 private:
  Common::MapIndex ShownMap() const { return Common::MapIndex(_use.Player->Get()->MapIndex); }
  Needs _use;
};

class RootMapStateMachineStackBuilder : public Object, public Common::IMapInitializeStateMachineStack {
 public:
  RootMapStateMachineStackBuilder(Joined<MapChain> rows, Ref<MapPlaces> places)
      : _rows(std::move(rows)), _places(std::move(places)) {}
  std::vector<StackEntry> GetChainOfStates(Ref<MapContext> context, Ref<Common::RootMapStatePayload> payload) override;

 private:
  Joined<MapChain> _rows;
  Ref<MapPlaces> _places;
};

}  // namespace Features::Hub
