#pragma once
#include "common/texts/UpperCaseGuid.h"
#include "engine/scene/Node.h"
#include "framework/states/State.h"

// How the tournament's screens, its badge and its lessons talk to each other. The events travel in a StateMirrorEvent.

namespace Features::Tournaments {
class TournamentLeaderboardView;

struct TournamentAutoShowPopupRequest {
  bool IsAutomaticShow = false;  ///< the player hasn't asked for it: it stays away when it is no longer due
};
/// The door to the tournament's popup on the map.
class TournamentState : public State<TournamentAutoShowPopupRequest> {};

/// Names what a lesson points into, and the showing it belongs to in analytics.
template <class TView>
struct TournamentTutorialPayload {
  Engine::Link<TView> View;
  std::string AppearanceId;
};

/// Opens the popup.
class TournamentBadgeClickedEvent : public AnonymousControllerEvent {};
/// The player has seen the final board.
class TournamentOpenFinalRewardScreenEvent : public AnonymousControllerEvent {};
/// The player has taken note of the result.
class TournamentEndedEvent : public AnonymousControllerEvent {
 public:
  explicit TournamentEndedEvent(bool hasReward) : HasReward(hasReward) {}
  bool HasReward;
};
/// The board is shown: its lessons may begin.
class TournamentRequestDecoTutorialEvent : public AnonymousControllerEvent {
 public:
  explicit TournamentRequestDecoTutorialEvent(TournamentTutorialPayload<TournamentLeaderboardView> payload)
      : Payload(std::move(payload)) {}
  TournamentTutorialPayload<TournamentLeaderboardView> Payload;
};

/// A decoration that can be won, and what its tooltip points at.
struct DecoTooltipInfo {
  std::int32_t DecoId = 0;
  Engine::Link<Engine::Node> DecoTransform;
};
/// A lesson asks for the tooltip.
class TournamentShouldShowDecoEvent : public ControllerEventWith<DecoTooltipInfo> {
 public:
  using ControllerEventWith::ControllerEventWith;
};
class TournamentDecoTooltipClosedEvent : public AnonymousControllerEvent {};

}  // namespace Features::Tournaments
