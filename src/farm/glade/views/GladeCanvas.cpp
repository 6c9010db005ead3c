/*
 * Runs the glade's interface layer: its buttons, its scroll view and the curtain of trees. Button
 * clicks become events, and the late update turns changes of size or scroll position into
 * SizeChanged and Scrolled, whether a finger, a tween or SetScrollPosition caused them. The scroll
 * view is enabled only while the glade is idle and no page is turning, and both setters apply this
 * rule through UpdateScrollStatus.
 */
#include "farm/glade/views/GladeCanvas.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "presentation/badges/BadgeRegions.h"
#include "presentation/components/EventsBubbler.h"
#include "presentation/finance/CreditsMeterView.h"

namespace Features::GoldenGlade {

void GladeCanvas::Describe(Fields<GladeCanvas>& f) {
  f("_creditsMeterView", &GladeCanvas::CreditsMeter);
  f("_badgeAlignersView", &GladeCanvas::BadgeAligners);
  f("_gemsMeterRoot", &GladeCanvas::GemsMeterRoot);
  f("_decoCurrencyMeterRoot", &GladeCanvas::DecoCurrencyMeterRoot);
  f("_menuButton", &GladeCanvas::_menuButton);
  f("_toFarmButton", &GladeCanvas::_toFarmButton);
  f("_arrowLeftButton", &GladeCanvas::_arrowLeftButton);
  f("_arrowRightButton", &GladeCanvas::_arrowRightButton);
  f("_scrollView", &GladeCanvas::_scrollView);
  f("_treesAnimator", &GladeCanvas::_treesAnimator);
}

void GladeCanvas::OnCreated() {
  Bind(_menuButton, MenuButtonClicked);
  Bind(_toFarmButton, ToFarmButtonClicked);
  Bind(_arrowLeftButton, [this] { ArrowClicked(GladeArrowType::Left); });
  Bind(_arrowRightButton, [this] { ArrowClicked(GladeArrowType::Right); });
  // Applies the flags' initial values, so scrolling is off until SetIdle(true).
  UpdateScrollStatus();
}

void GladeCanvas::OnLateUpdate() {
  // The exchange stores the new size before the event is raised, so a change is told once. The
  // stored size starts at zero, so the first real size is told too.
  if (std::exchange(_toldSize, Owner().Size()) != Owner().Size()) SizeChanged();
  if (std::exchange(_toldPosition, ScrollPosition()) != ScrollPosition()) Scrolled();
}

Engine::Camera* GladeCanvas::UICamera() const { return Owner().Get<Engine::Canvas>()->ViewCamera(); }

void GladeCanvas::SetCameras(Engine::Camera& world, Engine::Camera& ui) {
  ui.SetLayers(0);  // it shows its canvas alone
  Owner().Get<Engine::Canvas>()->SetCamera(ui);
  _scrollView->Owner().Get<Map::Views::EventsBubbler>()->Setup(world, _scrollView);
}

void GladeCanvas::SetLeftArrowVisibility(bool isVisible) { _arrowLeftButton->Owner().SetActive(isVisible); }
void GladeCanvas::SetRightArrowVisibility(bool isVisible) { _arrowRightButton->Owner().SetActive(isVisible); }

// The content is wider than the viewport by one pyramid distance per further page: 3 pages leave 2
// distances to scroll, 1 page leaves none. The distance depends on the canvas width, so this has
// to be called again after a change of size.
void GladeCanvas::SetPageCount(int pages) {
  float way = GetDistanceBetweenPyramids(Owner().Size().x) * float(pages - 1);
  _scrollView->Content()->SetSize(_scrollView->Viewport().Size() + Engine::vec2(way, 0));
}

float GladeCanvas::ScrollPosition() const { return _scrollView->Content()->Position().x; }
void GladeCanvas::SetScrollPosition(float x) { _scrollView->Content()->SetPosition({x, 0, 0}); }

Engine::Tween GladeCanvas::ScrollToPage(float x, float seconds) {
  return Engine::MoveTo(*_scrollView->Content(), Engine::Along::X, x, seconds).By(Engine::Ease::InOutSine);
}

void GladeCanvas::SetIdle(bool isIdle) {
  _isIdle = isIdle;
  UpdateScrollStatus();
}

void GladeCanvas::SetTurningPage(bool isTurning) {
  _isTurningPage = isTurning;
  UpdateScrollStatus();
}

void GladeCanvas::UpdateScrollStatus() { _scrollView->SetEnabled(_isIdle && !_isTurningPage); }

Task<> GladeCanvas::PlayGladeTreesShowAnimation(CancellationToken token) {
  _treesAnimator->Owner().SetActive(true);
  co_await Common::PlayAsync(_treesAnimator, "trees_show", token);
  _treesAnimator->Owner().SetActive(false);
}

// Puts the curtain up and returns without waiting. Its node stays active until
// PlayGladeTreesShowAnimation has played and switches it off.
void GladeCanvas::PlayGladeTreesHideAnimation() {
  _treesAnimator->Owner().SetActive(true);
  _treesAnimator->SetEnabled(true);
  _treesAnimator->Play("trees_init");
  _treesAnimator->Advance(0);
}

}  // namespace Features::GoldenGlade
