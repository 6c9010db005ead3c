#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "map/data/MapViewData.h"
#include "map/hub/api/PlayerMarker.h"
#include "map/scene/field/MapScrollControllers.h"

namespace Features::CropMaster {

/// The newest level of the latest crop, or once all its levels are open the one with the fewest stars.
Common::CropLevelIndex GetMostProfitableLevelInLatestCrop(const Common::ICropDataPart& crops,
                                                          const Common::IUnmappedPlayerDataPart& player);

/// Scrolls to the level that brings the most stars, moves the player there and opens the level's popup.
class GoToMostProfitablePlayerMarkerState : public State<> {
 public:
  static constexpr float CrateToLevelTransitionDuration = 1;
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Map::Data::MapViewData> View;
    Ref<Map::Views::MapCanvas> Canvas;
    Factory<Map::MapScrollToPositionController> Scroll;
    Factory<Hub::PlayerMarkerState> Marker;
    Factory<LevelProposal::LevelProposalChoiceState> Proposal;
  };
  explicit GoToMostProfitablePlayerMarkerState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::CropMaster
