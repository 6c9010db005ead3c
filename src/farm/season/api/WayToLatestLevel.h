#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "map/scene/api/RootMapState.h"

namespace Features::Farm {

/// What a "play" button answers with, on the farm and in the deco store.
class WayToLatestLevel : public Object {
 public:
  WayToLatestLevel(Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                   Ref<Common::IRepository<Common::ICropDataPart>> crops, Factory<Common::RootMapState> map)
      : _player(std::move(player)), _crops(std::move(crops)), _map(std::move(map)) {}

  /// Moves the player to the latest level, and gives the exit to its map.
  StackEntry Take(Common::GoToMapFlowType flow);

 private:
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
  Factory<Common::RootMapState> _map;
};

}  // namespace Features::Farm
