/*
 * Connects the leagues with the map's hub, its chain of arrival states, its entry and its
 * tutorials. A tap on the badge arrives as an event at the hub part, which opens either the
 * information popup or the marker state followed by the leagues. The marker is moved by one shared
 * routine, used in one direction by the marker state and in the other when the player leaves for a
 * level. Both rely on the leagues service for the badge's place and for whether the marker now has
 * its badge form.
 */
#include "events/leagues/map/LeagueOnMap.h"

#include "base/WhenAll.h"
#include "events/leagues/api/RootMasterLeagueState.h"
#include "events/leagues/map/MasterLeaguesBadge.h"
#include "events/leagues/map/MasterLeaguesUnlockTutorialController.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/PlayerMarker.h"
#include "map/scene/api/MapEntry.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::MasterLeagues {
namespace {

using MapLevel = LevelProposal::MainMapLevelProposalStateEvent;

// Holds what both marker classes need, so that moving onto the badge and off it keep the same flag
// in the service up to date.
struct MarkerNeeds {
  Ref<MasterLeaguesService> Leagues;
  Factory<Map::MapPlayerJumpIndicatorController> Jump;
  Factory<Map::MapPlayerSwitchIndicatorController> Switch;

  /// The leagues are available, and the player stands before their badge.
  bool IsLeagueReached() const { return Leagues->IsFeatureAvailable() && Leagues->IsPlayerAtBadge(); }
  /// Jumps, and takes the form for the badge or for the path on the way.
  Task<> Move(ControllerChildren& children, Engine::vec2 place, bool isOnBadge, CancellationToken token) const {
    using Moved = Task<Ref<ControllerBase>>;
    std::vector<Moved> moves;
    // The form is switched only when it differs from the one the service remembers, while the jump
    // is run every time. Moving from one level to another with isOnBadge false therefore only
    // jumps.
    if (Leagues->IsPinOnMastersLeagueBadge() != isOnBadge) {
      moves.push_back(children.Run(Switch, isOnBadge, {.Token = token}));
      // Set before the moves are awaited, so another move to the same kind of place doesn't switch
      // the form again in the meantime.
      Leagues->SetPinOnMastersLeagueBadge(isOnBadge);
    }
    moves.push_back(children.Run(Jump, place, {.Token = token}));
    // The switch and the jump are awaited together, and the move is over when both are.
    co_await WhenAll(std::move(moves));
  }
};

/// Takes the marker off the badge when the player goes to play a level of the map.
class MarkerOnLeagueBadge : public Object, public Hub::IMarkerOnBadge {
 public:
  explicit MarkerOnLeagueBadge(MarkerNeeds needs) : _use(std::move(needs)) {}
  bool HasPlayerReachedBadge() const override { return _use.IsLeagueReached(); }
  Task<> MoveFromBadge(ControllerChildren& children, MapLevel level, CancellationToken token) override {
    // The target is the badge itself, so there is nothing to leave and no move is started.
    if (IsMasterLeagueBadgeIndex(level.CropLevelIndex)) return {};
    return _use.Move(children, level.LevelPosition, false, std::move(token));
  }

 private:
  MarkerNeeds _use;
};

/// Puts the marker onto the badge of a player who has won all levels.
class PlayerMarkerWithMasterLeaguesState : public State<MapLevel> {
 public:
  explicit PlayerMarkerWithMasterLeaguesState(MarkerNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(MapLevel level, CancellationToken) override {
    // Only the level's index is taken from the payload. The place comes later from the service,
    // which is why callers may pass a position of zero.
    _isForBadge = IsMasterLeagueBadgeIndex(level.CropLevelIndex);
    return {};
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    // BadgeTransform is set by the badge controller after it has stored the marker's position, so
    // testing it here makes sure that the position read below is that of a badge already on the
    // map.
    if (_isForBadge && _use.IsLeagueReached() && _use.Leagues->BadgeTransform) {
      co_await _use.Move(Children(), _use.Leagues->BadgeMarkerPosition(), true, GetCancellationToken(token));
    }
    // The state goes back whether or not the marker was moved, so a player who is not at the badge
    // passes straight through.
    co_return GoBack();
  }

  MarkerNeeds _use;
  bool _isForBadge = false;
};

class LeaguesHubPart : public Hub::HubPart {
 public:
  LeaguesHubPart(Factory<PlayerMarkerWithMasterLeaguesState> marker, Factory<Common::RootMasterLeagueState> leagues,
                 Factory<Common::MasterLeaguesInfoPopupState> information)
      : _marker(std::move(marker)), _leagues(std::move(leagues)), _information(std::move(information)) {}

  // Takes two events and reports them as handled; false leaves others to whoever else may handle
  // them.
  bool HandleEvent(const ControllerEvent& event) override {
    if (auto* info = event.As<MasterLeaguesBadgeClickInfoEvent>()) {
      Complete(StateMachineTools::GoTo(_information).IgnoreInHistory().WithPayload(info->Request));
      return true;
    }
    auto* request = event.As<Common::RequestMasterLeaguesStateEvent>();
    // A request without a badge level doesn't come with a place for the marker, so it is not
    // handled here.
    if (!request || !request->Badge) return false;
    // The order matters: the marker state runs first with the badge's level, and the leagues then
    // get the whole request.
    Complete(StateMachineTools::ManyStates()
                 .GoTo(_marker)
                 .WithPayload(*request->Badge)
                 .ExitTo(_leagues)
                 .WithPayload(*request)
                 .Done());
    return true;
  }

 private:
  Factory<PlayerMarkerWithMasterLeaguesState> _marker;
  Factory<Common::RootMasterLeagueState> _leagues;
  Factory<Common::MasterLeaguesInfoPopupState> _information;
};

// Runs the service's updates with the map as their context, and lasts as long as they do.
class LeaguesUpdateOnMap : public Controller<> {
 public:
  explicit LeaguesUpdateOnMap(Factory<MasterLeaguesServiceUpdateController> updates) : _updates(std::move(updates)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    co_await Children().Run(_updates, MasterLeaguesContext::ProgressMap, {.Token = token});
  }
  Factory<MasterLeaguesServiceUpdateController> _updates;
};

}  // namespace

void InstallLeaguesOnMap(Container& container) {
  Engine::RegisterComponents<MasterLeaguesBadgeView>();
  Common::BindBadgeController<MasterLeaguesBadgeController>(container, {Common::BadgesId::Map});
  container.Bind<MarkerOnLeagueBadge>().As<Hub::IMarkerOnBadge>().Transient();
  container.Bind<PlayerMarkerWithMasterLeaguesState>();
  // The second way into the marker state: here it runs on arrival at the map, without a tap on the
  // badge.
  Hub::JoinMapChain<PlayerMarkerWithMasterLeaguesState>(
      container, "PlayerMarkerWithMasterLeaguesState", [](const Hub::MapArrival& arrival) {
        // Only the level index matters to the marker state, so the position stays zero and the
        // other values are fillers, apart from the canvas.
        return MapLevel(arrival.Payload->CropLevelIndex, 0, Engine::vec2(0), arrival.Canvas, nullptr);
      });
  container.Bind<LeaguesHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<LeaguesUpdateOnMap>().Joins<Map::MapEntry>("MasterLeaguesServiceUpdateController");
  container.Bind<MasterLeaguesUnlockTutorialController>().Joins<Common::Tutorial::MapTutorials>("MasterLeaguesUnlock");
}

}  // namespace Features::MasterLeagues
