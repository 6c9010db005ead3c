#pragma once
#include "framework/controllers/KeepsPayload.h"
#include "map/hub/MapChainBuilder.h"
#include "map/hub/api/PlayerMarker.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"

// The small states between a level, the map and the next level.

namespace Features::Hub {

/// Holds the chain while the stone of the level just played lights its new stars.
class FinishLevelMapState : public State<Ref<Common::RootMapStatePayload>> {
 public:
  explicit FinishLevelMapState(Ref<CropRepository> crops) : _crops(std::move(crops)) {}

 protected:
  Task<> OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Ref<CropRepository> _crops;
  int _newStars = 0;
};

class PlayerMarkerStateImplementation : public KeepsPayload<PlayerMarkerState> {
 public:
  PlayerMarkerStateImplementation(Factory<Map::MapPlayerJumpIndicatorController> jump, Optional<IMarkerOnBadge> badge)
      : _jump(std::move(jump)), _badge(std::move(badge)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Factory<Map::MapPlayerJumpIndicatorController> _jump;
  Optional<IMarkerOnBadge> _badge;
};

class PlayerMarkerAndLevelProposalStateImplementation : public Common::PlayerMarkerAndLevelProposalState {
 public:
  PlayerMarkerAndLevelProposalStateImplementation(Ref<MapPlaces> places, Factory<PlayerMarkerState> marker,
                                                  Factory<LevelProposal::LevelProposalChoiceState> proposal)
      : _places(std::move(places)), _marker(std::move(marker)), _proposal(std::move(proposal)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<MapPlaces> _places;
  Factory<PlayerMarkerState> _marker;
  Factory<LevelProposal::LevelProposalChoiceState> _proposal;
};

}  // namespace Features::Hub
