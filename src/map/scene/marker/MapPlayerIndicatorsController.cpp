/*
 * Places the player's marker on the map, keeps its look equal to that of the markers at the
 * screen's edges, and scrolls to it. OnInitialize opens the marker's view, dresses and places it,
 * then listens for changes and sets the first scroll position. From then on scrolling decides
 * which edge marker is shown, and a tap on one leads back to the player's marker, on this map or
 * another. The picture, the golden trail and the league badge are optional, and each is tested for
 * null before use.
 */
#include "map/scene/marker/MapPlayerIndicatorsController.h"

#include "common/player/queries/CropQueries.h"
#include "framework/states/StateMirrorEvent.h"
#include "map/scene/api/MapRequests.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/marker/MapOutOfScreenPlayerMarkerViews.h"
#include "map/scene/marker/MapPlayerMarkerView.h"

namespace Features::Map {

// Leaves more room to the left of a low marker. One at x 1000 and y 200 gives 1000 - 140 = 860,
// and one at y 140 or less gives 1000 - 340 = 660.
float MapPlayerIndicatorsController::ScrollPositionFor(Engine::vec2 marker) {
  constexpr float kBaseScrollOffset = 140, kScrollOffsetX = 340;
  return marker.x - (marker.y > kBaseScrollOffset ? kBaseScrollOffset : kScrollOffsetX);
}

Task<> MapPlayerIndicatorsController::OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) {
  _mapIndex = payload->MapIndex;
  Ref<Engine::Texture> picture;
  if (_use.Picture) picture = co_await _use.Picture->GetImage(token);
  // The view must be open before the calls below, which all write to _marker.
  _marker = co_await OpenView<Views::MapPlayerMarkerView>("PlayerMarker", _use.Field->OwnerLink(), token);
  _use.Field->PlayerMarkerView = _marker;
  ShowPicture(picture);
  ShowGoldenTicket();
  // A valid old level goes before the one in the player's record, so the marker can first stand
  // where the player was.
  PlaceMarker(payload->OldCropLevelIndex.IsValid() ? payload->OldCropLevelIndex : _use.Player->Get()->LevelIndex,
              payload->GoToMapType);

  if (_use.Picture) Listen(_use.Picture->PictureUpdated, [this](Ref<Engine::Texture> now) { ShowPicture(now); });
  if (_use.GoldenTrail) Listen(_use.GoldenTrail->GoldenTicketStatusChanged, [this] { ShowGoldenTicket(); });
  auto& scroll = *_use.Canvas->ScrollView;
  Listen(scroll.CurrentPositionAction, [this](Engine::vec2) { UpdatePlayerMarkerVisibility(); });
  Listen(_use.Canvas->OutOfScreenMarkers->OnPlayerMarkerClick, [this] { GoToPlayerMarker(); });

  using enum Common::MapScrollAnchorType;
  // Any anchor but Left and Right scrolls to the marker, so it must have been placed before this.
  scroll.JumpTo(payload->MapScrollAnchor == Left    ? 0
                : payload->MapScrollAnchor == Right ? scroll.Width()
                                                    : ScrollPositionFor(_marker->Owner().Position()));
}

void MapPlayerIndicatorsController::ShowPicture(const Ref<Engine::Texture>& picture) {
  _marker->SetFacebookPicture(picture);
  _use.Canvas->OutOfScreenMarkers->SetFacebookPicture(picture);
}

void MapPlayerIndicatorsController::ShowGoldenTicket() {
  bool isGolden = _use.GoldenTrail && _use.GoldenTrail->IsGoldenTrailActive();
  _marker->SetupBackground(isGolden);
  _use.Canvas->OutOfScreenMarkers->SetPlayerMarkerViewsBackgrounds(isGolden);
}

void MapPlayerIndicatorsController::PlaceMarker(const Common::CropLevelIndex& level, Common::GoToMapFlowType flow) {
  int levelsMap = Common::GetMapIndexByCropIndex(level.CropIndex);
  int lastCrop = Common::GameConstants::GetLastIntegratedCrop();
  // The cases go from the outside in: a level of another map, a level on a crop that exists, and a
  // level past the last crop, which goes to the league badge or, failing that, to the last level
  // there is.
  if (levelsMap != _mapIndex) {
    auto& canvas = *_use.Canvas;
    bool isBefore = level.CropIndex < Common::GetStartCropIndex(Common::MapIndex(_mapIndex));
    // Puts the marker well beyond the map's end. With a screen 800 wide, a half width of 400 and a
    // map 3000 wide, x ends up at -1200 before the map or at 3400 after it.
    float x = isBefore ? -canvas.ScreenWidth() : canvas.ScrollView->Width() + canvas.ScreenWidth();
    _marker->IsOutOfMap = true;
    _marker->Owner().SetPosition({x - canvas.ScreenHalfWidth(), 0, 0});
  } else if (level.CropIndex <= lastCrop) {
    PlaceMarkerOnLevel(level);
  } else if (_use.LeagueBadge && _use.LeagueBadge->IsFeatureAvailable() && flow != Common::GoToMapFlowType::Next) {
    PlaceMarkerOnLeagueBadge();
  } else {
    // Level indices start at 0, so a last crop with 10 levels gives index 9.
    PlaceMarkerOnLevel({lastCrop, Common::GameConstants::ProgressLevelsPerCrop()[std::size_t(lastCrop)] - 1});
  }
}

void MapPlayerIndicatorsController::PlaceMarkerOnLevel(const Common::CropLevelIndex& level) {
  constexpr float kFarToTheLeft = -100000, kBeforeFirstStone = -200;
  auto player = _use.Player->Get();
  int latestMap = Common::GetMapIndexByCropIndex(GetLatestLevelIndex(*_use.Crops->Get(), *player).CropIndex);
  auto* stone = GetLevelViewDataByIndex(*_use.ViewData, _mapIndex, level);
  // The marker is kept far out of sight when the level has no stone here, or when the player's
  // latest level is on this map but still waits for the harvest clock.
  bool isStillToCome = !stone || (latestMap == _mapIndex && player->WaitingForHarvestClockOnNewMap);
  Engine::vec2 place = isStillToCome ? Engine::vec2(kFarToTheLeft, 0) : stone->Position();
  // The welcome makes the marker jump onto the first stone.
  if (!_use.Tutorials->Get()->TutorialWelcomeShown && !player->LevelIndex.HasProgress()) place.x += kBeforeFirstStone;
  _marker->Owner().SetPosition({place, 0});
}

void MapPlayerIndicatorsController::PlaceMarkerOnLeagueBadge() {
  _marker->SwitchBadgeStateToMasterLeagues();
  _marker->Owner().SetPosition(
      {GetBadgePosition(*_use.ViewData) + _use.LeagueBadge->GetMarkerOnBadgeOffsetPosition(), 0});
  // The badge is told that the marker now stands on it.
  _use.LeagueBadge->SetPinOnMastersLeagueBadge(true);
}

void MapPlayerIndicatorsController::UpdatePlayerMarkerVisibility() {
  using enum Views::MapOutOfScreenPlayerMarkerContainerView::Side;
  constexpr float kMarkerWidth = 58;
  float x = _marker->Owner().Position().x;
  auto& sight = _use.Field->Sight();
  // The marker must be out of sight by more than its width. With a sight from 500 to 1300, Left
  // begins below 442 and Right above 1358; in between neither is shown.
  auto side = x < sight.Min.x - kMarkerWidth ? Left : x > sight.Max.x + kMarkerWidth ? Right : None;
  _use.Canvas->OutOfScreenMarkers->SetPlayerMarkerView(side);
  // Only the left marker counts as visible for the meters; Right and None both report false.
  _use.Meters->Of(Common::Meters::MeterViewNotifierId::PlayerIndicator)->NotifyAboutVisibilityChange(side == Left);
}

void MapPlayerIndicatorsController::GoToPlayerMarker() {
  constexpr float kScrollDuration = 1;
  // Goes by the level now in the player's record, which may differ from the old level at which the
  // marker was first placed.
  int levelsMap = Common::GetMapIndexByCropIndex(_use.Player->Get()->LevelIndex.CropIndex);
  if (levelsMap == _mapIndex) {
    _use.Canvas->ScrollView->ScrollTo(ScrollPositionFor(_marker->Owner().Position()), kScrollDuration);
    return;
  }
  using Common::RootMapStatePayload;
  // The level lies on another map, which this controller can't open itself, so it sends the
  // request upwards with a payload for that map.
  auto target = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ToPlayerMarkerMap(levelsMap));
  BubbleEvent(
      StateMirrorEvent(*this, Common::RequestMapAssetStatusStateEvent({Common::MapSwitchType::PlayerMarker, target})));
}

}  // namespace Features::Map
