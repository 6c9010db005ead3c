/*
 * Declares the map badge of the leagues: a passive view with a cup and a chest form, and the
 * controller that decides which to show. Taps travel from the view's event to the controller,
 * which sends an event up to the map's states. The information event carries a ready popup
 * request, so its receiver needs no knowledge of the league's state.
 */
#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Pointer.h"
#include "engine/text/Text.h"
#include "events/leagues/service/MasterLeaguesService.h"
#include "events/leagues/views/LeaguePictures.h"
#include "map/data/MapViewData.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/popups/GenericPopupRequest.h"

namespace Features::MasterLeagues {

/// Asks the map to tell what the leagues are.
struct MasterLeaguesBadgeClickInfoEvent : AnonymousControllerEvent {
  explicit MasterLeaguesBadgeClickInfoEvent(Common::GenericPopupRequest request) : Request(std::move(request)) {}
  Common::GenericPopupRequest Request;
};

/// Stands on the land behind the last level.
class MasterLeaguesBadgeView : public Engine::Component, public Engine::IPointerClick {
 public:
  // Raised by each pointer click. The controller does the checks for being online and for
  // progress, not the view.
  Event<> OnBadgeClick;

  /// The cup, with the player's place; 0: none yet.
  void ShowActiveState(int rank);
  /// The chest that waits.
  void ShowRewardState(MasterLeaguesRewardType type, int rank);
  void ShowDefaultState() { ShowActiveState(0); }

  void OnPointerClick(Engine::PointerEvent&) override { OnBadgeClick(); }
  static void Describe(Fields<MasterLeaguesBadgeView>& f);

 private:
  static void ConfigureRankField(Engine::WorldText& text, Engine::Node& field, int rank);

  // Gives the chest's picture for a reward type, or null where there is none.
  Ref<const LeaguePictures> _pictures;
  Engine::Link<Engine::WorldText> _rankText, _rewardRankText;
  Engine::Link<Engine::Node> _rankField, _rewardRankField, _cupContainer, _rewardContainer;
  Engine::Link<Engine::SpriteRenderer> _mastersLeagueRewardView;
};

/// The way from the last map to the leagues.
class MasterLeaguesBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  // Field is the parent of the badge, MapView gives its place, and Canvas is the parent of the
  // information popup.
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<MasterLeaguesService> Leagues;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Factory<Common::NativePopupController> Alert;
    Ref<Map::Data::MapViewData> MapView;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Map::Views::MapFieldView> Field;
  };
  explicit MasterLeaguesBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  // Nothing is prepared here; the badge is opened in Running, as the leagues may not be allowed
  // yet.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  Task<> ShowBadge(CancellationToken token);
  void UpdateView();
  void OnBadgeClicked();
  Task<> ShowNoInternet();

  Needs _use;
  // Empty until ShowBadge has opened the view; UpdateView does nothing while it is.
  Engine::Link<MasterLeaguesBadgeView> _view;
  // _isShown goes up once and is not lowered again, so one controller opens one badge at most. The
  // other flag is up only while the alert runs.
  bool _isShown = false, _isNoInternetPopupRunning = false;
};

}  // namespace Features::MasterLeagues
