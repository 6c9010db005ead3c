#pragma once
#include "framework/states/StoredResources.h"
#include "map/level-start/api/LevelProposalRequests.h"

namespace Common {

/// Asks the map for the leagues' screen, and is that screen's payload.
class RequestMasterLeaguesStateEvent : public AnonymousControllerEvent {
 public:
  using Level = Features::LevelProposal::MainMapLevelProposalStateEvent;

  static RequestMasterLeaguesStateEvent FromProgressMap(Level badge) { return {kFromMap, std::move(badge)}; }
  /// A league level was left without a win.
  static RequestMasterLeaguesStateEvent FromPlayfield() { return {0, {}}; }
  static RequestMasterLeaguesStateEvent FromPlayfieldWin(int stars) { return {stars, {}}; }

  int FinishedStars;           ///< of the league level that the player comes from; 0: not won; -1: from the map
  std::optional<Level> Badge;  ///< where the player's marker goes before the map is left

 private:
  static constexpr int kFromMap = -1;
  RequestMasterLeaguesStateEvent(int finishedStars, std::optional<Level> badge)
      : FinishedStars(finishedStars), Badge(std::move(badge)) {}
};

class RootMasterLeagueState : public RootState<RequestMasterLeaguesStateEvent>,
                              public KeepResourcesAttribute<ContextType::MasterLeagues> {};

}  // namespace Common
