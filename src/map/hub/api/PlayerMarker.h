#pragma once
#include "framework/controllers/ControllerChildren.h"
#include "map/level-start/api/LevelProposalRequests.h"

namespace Features::Hub {

/// Moves the player marker to the level of its payload, and goes back.
class PlayerMarkerState : public State<LevelProposal::MainMapLevelProposalStateEvent> {};

/// Bound by the master leagues, whose badge behind the last crop may hold the marker.
struct IMarkerOnBadge {
  virtual ~IMarkerOnBadge() = default;
  /// The leagues are available and the player has reached them.
  virtual bool HasPlayerReachedBadge() const = 0;
  /// Replaces the plain jump: takes the marker off the badge on its way to the level.
  virtual Task<> MoveFromBadge(ControllerChildren& children, LevelProposal::MainMapLevelProposalStateEvent level,
                               CancellationToken token) = 0;
};

}  // namespace Features::Hub
