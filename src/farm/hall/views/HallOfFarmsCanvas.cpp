/*
 * Runs the canvas above the large book: it gathers the small books, passes button clicks on as
 * events, and moves the arrows and pages. OnCreated must have run before MoveArrows, which builds
 * its targets from the arrow positions stored there. The arrows are moved by tweens started here,
 * while the pages are moved by animator triggers whose tasks the caller can await.
 */
#include "farm/hall/views/HallOfFarmsCanvas.h"

#include "common/animation/AnimatorTasks.h"
#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"

namespace Features::HallOfFarms {

void HallOfFarmsNavigationBookView::Describe(Fields<HallOfFarmsNavigationBookView>& f) {
  f("_bookButton", &HallOfFarmsNavigationBookView::_bookButton);
  f("_selectionEffect", &HallOfFarmsNavigationBookView::_selectionEffect);
  f("_completeRibbon", &HallOfFarmsNavigationBookView::_completeRibbon);
  f("_loadingText", &HallOfFarmsNavigationBookView::_loadingText);
  f("_seasonId", &HallOfFarmsNavigationBookView::_seasonId);
}

void HallOfFarmsCanvas::Describe(Fields<HallOfFarmsCanvas>& f) {
  f("_animator", &HallOfFarmsCanvas::_animator);
  f("_closeButton", &HallOfFarmsCanvas::_closeButton);
  f("_forwardArrowButton", &HallOfFarmsCanvas::ForwardArrowButton);
  f("_backArrowButton", &HallOfFarmsCanvas::BackArrowButton);
  f("_leftPage", &HallOfFarmsCanvas::LeftPage);
  f("_rightPage", &HallOfFarmsCanvas::RightPage);
}

void HallOfFarmsCanvas::OnCreated() {
  // The list is made once. A book that SetShown switches off later stays in it, and one that is
  // switched on later is not added.
  for (auto* book : Owner().AllBelow<HallOfFarmsNavigationBookView>(Engine::Search::ActiveOnly))
    _navigationBooks.emplace_back(*book);
  // Read before the first slide, because a position taken halfway through a tween would become the
  // new resting place and the arrows would drift.
  _initialForwardLocalPositionX = ForwardArrowButton->Owner().Position().x;
  _initialBackwardLocalPositionX = BackArrowButton->Owner().Position().x;
  Bind(_closeButton, CloseButtonClicked);
  Bind(ForwardArrowButton, ForwardArrowClicked);
  Bind(BackArrowButton, BackArrowClicked);
  _resized = Common::CanvasExtension::MatchScreen(*Owner().Get<Engine::CanvasScaler>());
}

void HallOfFarmsCanvas::MoveArrows(bool isShown) {
  // The hidden place lies 30 units towards the other arrow: a forward arrow resting at x = 400
  // hides at 370, a back arrow at -400 hides at -370.
  auto move = [&](Engine::Button& arrow, float place, float inwards) {
    if (!arrow.IsEnabled()) return;
    auto& group = *arrow.Owner().Get<Engine::CanvasGroup>();
    // A show within half a second of a hide finds the old fade and slide still running. Unless
    // they are stopped, both pairs would pull at the same alpha and x.
    Engine::KillTweens(group);
    Engine::KillTweens(arrow.Owner());
    FadeTo(group, isShown ? 1 : 0, HideShowDuration);
    MoveTo(arrow.Owner(), Engine::Along::X, place + (isShown ? 0 : inwards), HideShowDuration);
  };
  move(*ForwardArrowButton, _initialForwardLocalPositionX, -ShiftDelta);
  move(*BackArrowButton, _initialBackwardLocalPositionX, ShiftDelta);
}

Task<> HallOfFarmsCanvas::ShowPages(CancellationToken token) {
  return Common::TriggerAsync(_animator, "ShowPages", std::move(token));
}

Task<> HallOfFarmsCanvas::HidePages(CancellationToken token) {
  return Common::TriggerAsync(_animator, "HidePages", std::move(token));
}

void HallOfFarmsCanvas::SetUICamera(Engine::Camera* uiCamera) { Owner().Get<Engine::Canvas>()->SetCamera(uiCamera); }

}  // namespace Features::HallOfFarms
