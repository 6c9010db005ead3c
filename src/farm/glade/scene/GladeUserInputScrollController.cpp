/*
 * Moves the camera along a row of pyramids as the canvas scrolls, and turns pages with three
 * pyramid views that are used again and again. Arrows, swipes and long drags all end in
 * MoveToScreen, which animates the scroll. The stored page changes only on arrival, so until then
 * ShownScreen still names the page that is being left.
 */
#include "farm/glade/scene/GladeUserInputScrollController.h"

#include "engine/graphics/Camera.h"

namespace Features::GoldenGlade {

using Scroll = GladeUserInputScrollController;

Task<> Scroll::OnInitialize(Ref<GladePyramidController> pyramids, CancellationToken) {
  _pyramids = std::move(pyramids);
  auto shown = _use.Progress.ShownPage();
  auto crops = _use.Progress.Crops->Get();
  _pages = GetGladePages(*crops, shown.GladeMapIndex);
  _use.Canvas->SetLeftArrowVisibility(IsLeftArrowVisible(shown));
  // This arrow depends on the glade map alone and is set once, while MoveToScreen sets the left
  // one for each page.
  _use.Canvas->SetRightArrowVisibility(IsPossibleToPlaySecretGlade(*crops, shown.GladeMapIndex));
  FitToScreen();

  _use.Touch->Owner().SetActive(true);
  Subscriptions().Attach([this, touch = _use.Touch->OwnerLink()] {
    _scrollOperation.Cancel();
    if (touch) touch->SetActive(false);
  });
  Listen(_use.Canvas->SizeChanged, &Scroll::FitToScreen);
  Listen(_use.Canvas->Scrolled, &Scroll::FollowScroll);
  Listen(_use.Canvas->ArrowClicked, &Scroll::ScrollMoveByArrow);
  Listen(_use.Touch->FingerSwipe, &Scroll::ScrollMoveBySwipe);
  Listen(_use.Touch->FingerUp, &Scroll::OnUserFingerUp);
  Listen(_use.Touch->FingerHeld, [this](const Engine::Finger&) {
    if (_use.Canvas->IsIdle()) _scrollOperation.Cancel();
  });
  return {};
}

void Scroll::FitToScreen() {
  // A running animation heads for a position worked out from the old canvas width, so it is
  // stopped first. The camera is fitted before the pyramids are placed because ToWorld uses its
  // size.
  _scrollOperation.Cancel();
  _use.Group->FitCamera(*_use.Camera);
  _use.Canvas->SetPageCount(_pages.Last - _pages.First + 1);
  _use.Canvas->SetScrollPosition(PositionOf(ShownScreen()));
  PlacePyramids();
  FollowScroll();
}

float Scroll::ToWorld(float scrollPosition) const {
  // The orthographic size is half the visible height. With size 5 and a canvas 1000 high, one
  // canvas unit is 0.01 world units. The lower bound of 1 avoids a division by zero while the
  // canvas has no height.
  float worldUnitsInCanvasUnit = 2 * _use.Camera->OrthographicSize() / std::max(_use.Canvas->Owner().Size().y, 1.f);
  return (GladeScrollConfig::ScrollMoveAdditionalOffset - scrollPosition) * worldUnitsInCanvasUnit;
}

void Scroll::PlacePyramids() {
  for (int direction : {-1, 0, 1}) {
    _use.Group->GetPyramidView(direction).Owner().SetAnchoredPosition(
        {ToWorld(PositionOf(ShownScreen() + direction)), 0});
  }
}

void Scroll::FollowScroll() { _use.Group->MoveCamera(*_use.Camera, ToWorld(_use.Canvas->ScrollPosition())); }

void Scroll::ScrollMoveByArrow(GladeArrowType arrow) {
  int screen = ShownScreen() + int(arrow);
  if (_use.Canvas->IsIdle() && !_use.Canvas->IsTurningPage() && _pages.Contains(screen)) MoveToScreen(screen).Forget();
}

// As an arrow does, it also leads to other glade maps.
void Scroll::ScrollMoveBySwipe(const Engine::Finger& finger) {
  _use.Canvas->ArrowClicked(finger.SwipeScreenDelta().x < 0 ? GladeArrowType::Right : GladeArrowType::Left);
  OnUserFingerUp({});  // a swipe that turns no page may still have dragged this one
}

// A positive drag leads to the right. On a canvas 1080 wide, a drag of 600 passes the half of 540
// and turns the page, while 300 slides back. At the last open page no turn starts, so the second
// check brings the page back.
void Scroll::OnUserFingerUp(const Engine::Finger& finger) {
  float dragged = PositionOf(ShownScreen()) - _use.Canvas->ScrollPosition();
  if (finger.Swipe || _use.Canvas->IsTurningPage() || std::abs(dragged) < 1) return;
  if (std::abs(dragged) > CanvasWidth() / 2)
    ScrollMoveByArrow(dragged > 0 ? GladeArrowType::Right : GladeArrowType::Left);
  if (!_use.Canvas->IsTurningPage()) MoveToScreen(ShownScreen()).Forget();
}

Task<> Scroll::MoveToScreen(int screen) {
  Engine::Link<GladeCanvas> canvas = *_use.Canvas;
  GladeIndexesData page{_use.Progress.ShownPage().GladeMapIndex, screen};
  int direction = screen - ShownScreen();
  float target = PositionOf(screen);
  float pages = std::abs(target - canvas->ScrollPosition()) / GetDistanceBetweenPyramids(CanvasWidth());
  // A cancelled source stays cancelled, so each move needs a new one.
  _scrollOperation = {};
  canvas->SetLeftArrowVisibility(IsLeftArrowVisible(page));
  canvas->SetTurningPage(true);
  try {
    co_await canvas->ScrollToPage(target, GladeScrollConfig::DefaultScrollMoveDuration * pages)
        .Await(_scrollOperation.Token());
  } catch (const OperationCanceled&) {
    Logger().Debug("MoveScrollToCurrentPagePosition animation stopped");
    direction = 0;
  }
  canvas->SetTurningPage(false);
  if (direction == 0) co_return canvas->SetLeftArrowVisibility(IsLeftArrowVisible(_use.Progress.ShownPage()));

  // The page is stored first, since placing and updating the pyramids both read it. After the
  // rotation only the pyramid on the side of travel needs a new crop: going from screen 3 to 4,
  // that is the one for screen 5.
  UpdateGladePlayerData(*_use.Progress.Player, page);
  _use.Group->Rotate(direction);
  PlacePyramids();
  _pyramids->UpdatePyramidView(direction).Forget();
  _use.Group->PyramidChanged();
}

}  // namespace Features::GoldenGlade
