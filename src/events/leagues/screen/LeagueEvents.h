/*
 * Defines the messages that link the popup's state with the states and controllers below it. Tab
 * clicks, play requests and the opening or closing of a prize dive down from the popup's state,
 * while the idle message bubbles up to it from the overlay at rest. Receivers tell them apart by
 * type.
 */
#pragma once
#include "common/player/world/MainMapLevelNumber.h"
#include "events/leagues/views/MasterLeagueStateView.h"
#include "events/pass/api/MissionsPopupRequests.h"
#include "framework/controllers/ControllerEvent.h"

// What the parts of the leagues' screen tell each other.

namespace Features::MasterLeagues {

/// The popup shows another tab.
struct MasterLeagueTabClickedEvent : AnonymousControllerEvent {
  explicit MasterLeagueTabClickedEvent(MasterLeaguesTabType tab) : SelectedTab(tab) {}
  MasterLeaguesTabType SelectedTab;
};

/// Nothing lies over the popup.
struct MasterLeagueIdleStateRunningEvent : AnonymousControllerEvent {};

// The number is a wish: the state that selects the level takes another one if this level's map
// config isn't loaded.
struct MasterLeaguePlayLevelEvent : AnonymousControllerEvent {
  explicit MasterLeaguePlayLevelEvent(Common::MainMapLevelNumber level) : RandomLeagueLevel(level) {}
  Common::MainMapLevelNumber RandomLeagueLevel;
};

// The monthly league leads to its own prize state, any other tag to that of the masters league.
struct MasterLeagueOpenRewardsPopupEvent : AnonymousControllerEvent {
  explicit MasterLeagueOpenRewardsPopupEvent(ContestTag league) : League(league) {}
  ContestTag League;
};
struct MasterLeagueCloseRewardsPopupEvent : AnonymousControllerEvent {
  explicit MasterLeagueCloseRewardsPopupEvent(ContestTag league) : League(league) {}
  ContestTag League;
};

struct MasterLeagueOpenMissionsPopupEvent : AnonymousControllerEvent {
  explicit MasterLeagueOpenMissionsPopupEvent(Missions::MissionsPopupRequestSource source) : Source(source) {}
  Missions::MissionsPopupRequestSource Source;
};

}  // namespace Features::MasterLeagues
