#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/scene/download/MapAssetStatusState.h"

namespace Features::Map {

/// What "play" leads to in a popup on the map: the popup of the player's level, on the map where that lies. Behind the
/// last level the popup only closes.
class WayToCurrentLevel : public Object {
 public:
  struct Needs {
    Ref<Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Factory<LevelProposal::LevelProposalChoiceState> Proposal;
    Factory<MapAssetStatusState> OtherMap;
  };
  explicit WayToCurrentLevel(Needs needs) : _use(std::move(needs)) {}

  StackEntry Take() const;

 private:
  Needs _use;
};

}  // namespace Features::Map
